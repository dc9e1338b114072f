/*
 * Takes its model from Aircraft.Attack and supplies the values that set this helicopter apart:
 * strength, price in gems, level, mass, speed and the ids of its two weapons.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A slim attack helicopter with painted teeth.</summary>
internal sealed class Hammerhead() : HelicopterDesign("Vehicle/Special/HelicopterShark")
{
    public override Model Look => Aircraft.Attack;
    protected override int Health => 700;
    protected override string Price => "115g";
    protected override int Level => 11;
    protected override float Mass => 3000;
    protected override float TopSpeed => 150;
    protected override string MainGun => "Weapon/Vehicle/HelicopterMachineGun";
    protected override string SecondGun => "Weapon/Vehicle/HelicopterLauncher";
}
