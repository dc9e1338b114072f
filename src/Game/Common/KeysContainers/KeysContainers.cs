/*
 * String constants only, grouped in static classes without state or logic. What identifies a saved
 * value is the string, not the constant's name: a constant can be renamed freely, but a changed
 * string no longer finds what was saved under the old one. The two often differ, so look for the
 * string when reading a save. Constants are compiled into the assemblies that use them, which must
 * be rebuilt after a change.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>The classes in this file hold the keys under which values are saved, grouped by the manager that saves them.</summary>
public static class OptionsKeysContainer
{
    public const string MasterVolumeKey = "MasterVolume";
    public const string SoundVolumeKey = "SoundVolume";
    public const string MusicVolumeKey = "MusicVolume";
    public const string EffectVolumeKey = "EffectVolume";
    public const string VoicesVolumeKey = "VoicesVolume";
    public const string RadioVolumeKey = "RadioVolume";
    public const string CameraSensitivityKey = "CameraSensitivity";
    /// <summary>
    /// The string has a prefix that the name lacks, and is a separate entry from FirstLanguage.
    /// </summary>
    public const string CurrentLanguage = "LocalizationCurrentLanguage";

    /// <summary>In the plain store, since it is chosen before all saves.</summary>
    public const string FirstLanguage = "FirstLanguage";
    public const string PlayerName = "PlayerName";
    public const string AutoUseConsumables = "AutoUseConsumables";
    public const string FullScreen = "FullScreen";
    public const string StillScreens = "StillScreens";
    /// <summary>
    /// Here and in IsTankInputsAboutCameraKey the word Key is part of the string, while the volume
    /// strings leave it out. Trimming it to match them would lose the saved setting.
    /// </summary>
    public const string QualitySettingsIndexKey = "QualitySettingsIndexKey";
    public const string VehicleControlType = "VehicleControlType";
    public const string IsTankInputsAboutCameraKey = "IsTankInputsAboutCameraKey";
    public const string UseAimAssist = "UseAimAssist";
}

public static class AnalyticsKeysContainer
{
    public const string FirstOpenDateTimeKey = "FirstOpenDateTime";
    /// <summary>
    /// The name is close to FirstOpenDateTimeKey, but the strings have nothing in common, so the
    /// two are separate entries.
    /// </summary>
    public const string FirstOpenDateTimePropertyKey = "zelkor_open_time";
    public const string RetentionDaySentKey = "RetentionDaySent";
    public const string TotalPlayTimeKey = "TotalPlayTime";
    public const string ActorsTracksKey = "ActorsTracks";
    public const string TrackingEntitiesKey = "TrackingEntities";
    public const string AudienceNumberKey = "audience_number";
}

/// <summary>
/// In this class each string equals its constant's name, so a rename that also replaces text inside
/// strings would change the keys too.
/// </summary>
public static class StorageKeysContainer
{
    public const string BoughtItems = "BoughtItems";
    public const string UnlockedItems = "UnlockedItems";
    public const string EquippedItems = "EquippedItems";
    public const string EquippedWeapons = "EquippedWeapons";
    public const string EquippedClothes = "EquippedClothes";
    public const string EquippedSkills = "EquippedSkills";
    public const string EquippedAbilities = "EquippedAbilities";
    public const string EquippedSupportItems = "EquippedSupportItems";
    public const string EquippedArchetype = "EquippedArchetype";
}

public static class StationKeysContainer
{
    /// <summary>
    /// The prefix in the string keeps so general a name apart from the keys of other classes.
    /// </summary>
    public const string SeenDays = "StationSeenDays";
}

public static class QuestsKeysContainer
{
    public const string FinishedQuests = "FinishedQuests";
    public const string BestStars = "BestStars";

    /// <summary>The quest that was running when the game was closed.</summary>
    public const string RunningQuest = "RunningQuest";
    public const string ArenaRecord = "ArenaRecord";
    /// <summary>
    /// The string speaks of phone quests, which the name doesn't mention.
    /// </summary>
    public const string LastOfferDateTimeKey = "LastPhoneQuestOfferDateTime";
}

public static class FractionsKeysContainer
{
    /// <summary>
    /// Named as a suffix, so expect the full key to have something in front of it. Changing it
    /// would change each key built that way.
    /// </summary>
    public const string ChangedPlayerRelationSuffix = "ChangedPlayerRelation";
}

public static class PrivacyPolicyKeysContainer
{
    public const string PrivacyPolicyAcceptedKey = "PrivacyPolicyAcceptedKey";
}

public static class TutorialKeysContainer
{
    /// <summary>
    /// The reverse of the volume keys: the string ends in Key and the name doesn't.
    /// </summary>
    public const string TutorialIsPassed = "TutorialIsPassedKey";
}

public static class ExpKeysContainter
{
    public const string PlayerExperienceKey = "PlayerExperience";
}

public static class CollectionKeysContainer
{
    public const string CollectionContainers = "CollectionContainers";
}

/// <summary>
/// The level and the reward level have separate strings, so one can be saved without touching the
/// other.
/// </summary>
public static class AchievementsKeysContainer
{
    public const string LevelKey = "AchievementLevel";
    public const string RewardLevelKey = "AchievementRewardLevel";
    public const string ExperienceKey = "AchievementExperience";
}

public static class GameStatisticsKeysContainer
{
    public const string RateKey = "GameStatisticsRate";
    /// <summary>
    /// The string says FewRates where the name says ListRates.
    /// </summary>
    public const string ListRatesKey = "GameStatisticsFewRates";
}

public static class RateKeyContainer
{
    /// <summary>
    /// The name is general, so the string adds what the count is for.
    /// </summary>
    public const string RewardCount = "RewardCountForRateUs";
    public const string NeedShowRateUs = "NeedShowRateUs";
}

public static class WeaponProgressionKeyContainer
{
    /// <summary>
    /// Written with underscores, unlike the neighbouring keys; the spelling has to stay exactly so.
    /// </summary>
    public const string Progression = "Weapon_Progression_Info";
}

public static class PropertyKeyContainer
{
    public const string BoughtProperties = "BoughtProperties";
    /// <summary>
    /// The string puts Property in the middle, so a search for "PaidIncomes" finds only the
    /// constant.
    /// </summary>
    public const string PaidIncomes = "PaidPropertyIncomes";
    public const string LastTimeOfRushPropertyTimer = "LastTimeOfRushPropertyTimer";
}

public static class BrawlRecordKeyContainer
{
    public const string BrawlRecord = "BrawlRecord";
}

public static class PersTypeKeyContainer
{
    public const string PersTypeKey = "PersType";
}

public static class FacebookKeysContainer
{
    public const string IsRewarded = "IsRewardedFacebookLogin";
}

/// <summary>
/// Only PaidDays has the DailyReward prefix in its string. The others use plain words such as
/// "AcceptedDays" and "LastWeekIndex", so a new key in another class must not reuse them.
/// </summary>
public static class DailyRewardKeysContainer
{
    public const string PaidDays = "DailyRewardPaidDays";
    public const string LastRewardDate = "LastRewardDate";
    public const string LastRewardDayIndex = "LastRewardDayIndex";
    public const string LastWeekIndex = "LastWeekIndex";
    public const string AcceptedDays = "AcceptedDays";
    public const string OrderOfRandomizedRewardWeeks = "RandomizedRewardWeeksOrder";
}

public static class PlayerManagerKeyContainer
{
    public const string CurrentArmor = "CurrentArmor";
    /// <summary>
    /// Name and string order the words differently: the string is "LastSectorWithPlayer".
    /// </summary>
    public const string LastPlayerSectorIndex = "LastSectorWithPlayer";
}

public static class ConvertPrefsKeyContainer
{
    /// <summary>
    /// The string says checked where the name says converted. If it were changed to match, a flag
    /// that is already saved would not be found.
    /// </summary>
    public const string OldPrefsWasConverted = "OldPrefsWasChecked";
}

/// <summary>
/// DayStatuses and WeeklyProgress get a DailyTask prefix in their strings, since the bare names
/// would be easy to repeat elsewhere.
/// </summary>
public static class DailyTaskKeysContainer
{
    public const string DailyTasks = "DailyTasks";
    public const string PreviousDailyTasks = "PreviousDailyTasks";
    public const string DayStatuses = "DailyTaskDayStatuses";
    public const string WeeklyProgress = "DailyTaskWeeklyProgress";
    public const string DailyTasksLastSaveDate = "DailyTasksLastSaveDate";
}

/// <summary>
/// The strings fall into two groups: the stake and its currency begin with Casino, while the rest
/// contain WheelOfFortune, which FirstOpen has at its end and the others at their start.
/// </summary>
public static class GamblesKeysContainer
{
    public const string OpenStake = "CasinoOpenStake";
    public const string OpenStakeCurrency = "CasinoOpenStakeCurrency";
    public const string PendingCell = "WheelOfFortunePendingCell";
    public const string FirstOpen = "FirstOpenWheelOfFortune";
    public const string Timer = "WheelOfFortuneTimerKey";
    public const string Turns = "WheelOfFortuneTurns";
}
