/*
 * Gives the police helicopter its model from Aircraft and its own flight values, crew of two and
 * police kin, on top of HelicopterDesign.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The round helicopter of the police.</summary>
internal sealed class NosyNeighbour() : HelicopterDesign("Vehicle/Special/PoliceHelicopter")
{
    public override Model Look => Aircraft.PoliceHelicopter;
    protected override int Health => 800;
    protected override int Seats => 2;
    protected override float Mass => 1600;
    protected override float TopSpeed => 170;
    protected override float Push => 26.7f;
    protected override Kindred Kin => Kindred.Police;
    /// <summary>
    /// The gun is named by a path, in the same form as the vehicle's own path above.
    /// </summary>
    protected override string CrewGun => "Weapon/Vehicle/NPCHelicopterMachineGun";
}
