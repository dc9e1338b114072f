namespace Ostrel.Zelkor.Content;

public static class FootingOfPeople
{
    /// <summary>Feet that stand on kerbs and stairs, for a body that a <see cref="Walker"/> on the same object moves.</summary>
    public static FeetOnGround AddFooting(this SceneObject o, LayerMask floor)
    {
        const float Above = 0.45f;
        return o.Add(new FeetOnGround
        {
            Ground = foot => o.Get<Walker>() is { IsRunning: true, IsGrounded: true } walker
                && Physics.Ray(foot + new Vector3(0, Above, 0), -Vector3.UnitY, 2 * Above, out var hit, floor) ? new Footing(hit.Point.Y, hit.Normal, walker.GroundVelocity) : null,
        });
    }
}
