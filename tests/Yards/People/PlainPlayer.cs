namespace Ostrel.Zelkor.Yards;

/// <summary>Fights neither well nor badly: he sees everything a moment late, and fires only when he has his opponent in sight.</summary>
internal sealed class PlainPlayer(IInputManager inputs, ICameraManager cameras, IPlayerManager player)
{
    /// <summary>Seconds until he has noticed whom to fight next, and by which his eyes and hands lag behind.</summary>
    private const float Notices = 0.5f, Lag = 0.2f;

    private const float Haste = 8, Reach = 1.9f;

    private float knownFor;
    private Vector3 seen;

    public int Opponent { get; private set; } = -1;

    /// <summary>One frame of it.</summary>
    public void Fight(int nearest, Vector3 there, bool withGun, float frame)
    {
        if (nearest != Opponent) (Opponent, knownFor, seen) = (nearest, 0, there);
        knownFor += frame;
        seen = Vector3.Lerp(seen, there, 1 - MathF.Exp(-frame / Lag));
        var (from, sight) = cameras.GetShootRay();
        var way = Maths.Normalise(seen + (withGun ? 1.2f : 1) * Vector3.UnitY - from);
        var (aside, up) = (Maths.SignedAngle(sight with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY), (MathF.Asin(way.Y) - MathF.Asin(sight.Y)) * Maths.ToDegrees);
        var isAwake = Opponent != -1 && knownFor > Notices;
        inputs.RaiseInputEvent(InputType.Horizontal, isAwake ? -aside * Haste / Controls.FastestTurn : 0);
        inputs.RaiseInputEvent(InputType.Vertical, isAwake ? -up * Haste / Controls.FastestTurn : 0);
        var away = Vector3.Distance(player.GetPlayerPosition(), there);
        // Without a gun he walks up to his opponent.
        inputs.RaiseInputEvent(InputType.VerticalMove, isAwake && !withGun && away > Reach ? 0.6f : 0);
        inputs.RaiseInputEvent(InputType.Shoot, isAwake && MathF.Abs(aside) < (withGun ? 4 : 40) && (withGun || away < Reach + 0.6f) ? 1 : 0);
    }
}
