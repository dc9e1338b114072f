using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What a gunfight of the story costs somebody who aims fairly and has never learnt to take cover.</summary>
public sealed class StoryFightTests(ITestOutputHelper output) : CityPlay
{
    /// <param name="fights">Luck decides a single one.</param>
    /// <param name="least">As many of them he wins at least. The last quest is the hardest: over many days he wins 14 of its 16 fights.</param>
    /// <param name="most">The share of his health that a fight costs him on average, at most.</param>
    [Theory, Trait("Length", "Long")]
    [InlineData("Main/2", 8, 7, 0.65f)]
    [InlineData("Shoot/1", 8, 7, 0.65f)]
    [InlineData("Shoot/2", 8, 7, 0.65f)]
    [InlineData("Team/Quest1", 8, 7, 0.65f)]
    [InlineData("WeaponOffer/Quest1", 16, 11, 0.75f)]
    public void A_newcomer_is_in_danger_and_lives(string quest, int fights, int least, float most)
    {
        var (storage, full) = (game.Ask<IStorageManager>(), player.GetPlayerMaxHP());
        storage.SetItemCount("Weapon/Pistol/G71", 1, false);
        storage.SetItemCount("Ammo/9mm", 250, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
        var (local, won, lost, before) = (new Local(game) { IsNew = true }, 0, 0f, full);
        game.Passed += Count;
        for (var fight = 0; fight < fights; fight++)
        {
            var sum = lost;
            if (local.Play(quest, minutes: 4)) won++;
            output.WriteLine($"{(lost - sum) / full:0%}: {string.Join(' ', local.Done)}");
            game.Until(player.IsAlive, within: 30, "Waking up");
            player.HealPlayer(full);
        }
        game.Passed -= Count;
        output.WriteLine($"On average {quest} costs him {lost / full / fights:0%}.");
        Assert.InRange(lost / full / fights, 0.2f, most);
        Assert.InRange(won, least, fights);

        void Count()
        {
            lost += MathF.Max(before - player.GetPlayerHP(), 0);
            before = player.GetPlayerHP();
        }
    }
}
