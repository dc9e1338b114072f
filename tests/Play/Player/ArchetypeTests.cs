namespace Ostrel.Zelkor.Play;

/// <summary>Being somebody else for a while.</summary>
public sealed class ArchetypeTests : PowerPlay
{
    private const string Superhero = "Archetype/Superhero";

    [Fact]
    public void Another_body_brings_its_own_weapons_and_powers_and_leaves_them_with_it()
    {
        var (slots, inventory) = (game.Ask<ISlotsManager>(), game.Ask<IInventoryManager>());
        var (own, health) = (inventory.GetEquippedWeapons().ToArray(), player.GetPlayerHP());
        game.Ask<IStorageManager>().SetItemCount(Superhero, 1, false);
        slots.EquipItem(Superhero);
        game.Run(0.5f);
        Show("changed");
        Assert.True(player.IsArchetype);
        Assert.Equal(["Weapon/Melee/Fist", "Weapon/LaserVision/EyeLaser"], inventory.GetEquippedWeapons().Select(static weapon => weapon.GetName()));
        Assert.Equal(health, player.GetPlayerHP());

        game.Hold(Keys.W);
        game.Run(1);
        Show("running");
        game.LetGo(Keys.W);
        game.Tap(Keys.X);
        var target = Person(0, 14);
        game.Run(1);
        Aim(PlaceOf(target) + Vector3.UnitY);
        game.Hold(Keys.MouseLeft);
        game.Run(0.6f);
        Show("eyes");
        game.LetGo(Keys.MouseLeft);
        Tap(InputType.Ability1);
        game.Run(2);
        Show("flying");
        Assert.True(actors.GetCurrentActor() is FlyPlayerActor, actors.GetCurrentActor()?.ToString());
        Tap(InputType.Ability1);
        game.Run(3);

        slots.UnequipItem(Superhero);
        game.Run(0.5f);
        Show("himself again");
        Assert.False(player.IsArchetype);
        Assert.Equal(own, inventory.GetEquippedWeapons());
        Assert.Empty(game.Problems);
    }
}
