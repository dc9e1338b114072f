/*
 * Asks the three managers for stars, level and quest about five times a second of unscaled time,
 * and compares the answers with the last ones kept here. A rise or a new name plays one sound.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Plays a sound for every important event: a star, a new level, a quest and each of its errands.</summary>
internal sealed class Tidings : Behaviour, IBean
{
    private const float LookTime = 0.2f;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IQuestManager questManager = null!;

    /// <summary>
    /// The level starts at its maximum so that the first look never counts as a rise.
    /// </summary>
    private int stars, level = int.MaxValue;
    private string quest = "", errand = "";
    private float look = 1;

    protected override void OnFrame()
    {
        look -= Time.UnscaledDelta;
        if (look > 0) return;
        look = LookTime;

        var (starsBefore, levelBefore, questBefore, errandBefore) = (stars, level, quest, errand);
        (stars, level) = (policeManager.CurrentCriminalStars(), expManager.GetCurrentLevel());
        if (!questManager.GetErrand(out quest, out errand)) (quest, errand) = ("", "");

        if (stars > starsBefore) soundManager.PlayOneShotUI("News/Wanted");
        if (level > levelBefore) soundManager.PlayOneShotUI("News/Level");
        // A new quest usually brings a new errand in the same look; the else keeps the two sounds
        // apart.
        if (quest != "" && quest != questBefore) soundManager.PlayOneShotUI("News/Quest");
        else if (errand != "" && errand != errandBefore) soundManager.PlayOneShotUI("News/Errand");
    }
}
