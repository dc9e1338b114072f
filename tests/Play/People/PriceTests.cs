/*
 * Each weapon in turn is used to beat one frozen officer, and the points and stars that the police
 * then hold are read. A weapon that ends at anything but two stars is noted, not asserted at once,
 * so a single run names them all. The officer, the points and the player's place are reset before
 * the next weapon.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The police judge what the player has done, and not with what.</summary>
public sealed class PriceTests(ITestOutputHelper output) : PowerPlay
{
    [Fact]
    public void One_beaten_officer_brings_two_stars_with_every_weapon()
    {
        game.SendEverybodyHome();
        player.FreezeHp(true);
        var (police, inventory, wrong) = (game.Ask<IPoliceManager>(), game.Ask<IInventoryManager>(), new List<string>());
        foreach (var weapon in (string[])["Pistol/P20", "Shotgun/T4", "Heavy/FlameThrower", "Heavy/Freezer", "Heavy/RPG"])
        {
            inventory.EquipQuestWeapon($"Weapon/{weapon}");
            var officer = Person(0, weapon == "Heavy/RPG" ? 13 : 5, "NPC/Police1Normal");
            people.SetNPCBehaviour(officer, NPCBehaviourType.Frozen);
            game.Run(0.5f);
            AimAt(officer, () => PlaceOf(officer));
            game.Hold(Keys.MouseLeft);
            // The condition also does work: it leads the aim after the officer each time it is
            // asked.
            game.Until(() =>
            {
                LeadTo(PlaceOf(officer), 8);
                return !people.IsNPCAlive(officer);
            }, within: 8, weapon);
            game.LetGo(Keys.MouseLeft);
            game.Run(0.3f);
            output.WriteLine($"{weapon}: {police.CurrentCriminalPoints()} points");
            if (police.CurrentCriminalStars() != 2) wrong.Add($"{weapon}: {police.CurrentCriminalStars()} stars");
            people.ForcedRemoveObjectByID(officer);
            people.RemoveAllNotQuestActorNPC();
            // Points left over would be added to those of the next weapon's officer.
            police.ResetCriminalPoints(false);
            player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
        }
        Assert.Empty(wrong);
    }
}
