namespace Ostrel.Zelkor.Content;

public static class FootingOfPeople
{
    /// <summary>Makes the feet of a running person stand on kerbs and stairs. A <see cref="Walker"/> on the same object must move the body.</summary>
    public static FeetOnGround AddFooting(this SceneObject o, LayerMask floor)
    {
        const float Above = 0.45f;
        return o.Add(new FeetOnGround
        {
            Ground = foot => o.Get<Walker>() is { IsRunning: true, IsGrounded: true } walker
                && Physics.Ray(foot + new Vector3(0, Above, 0), -Vector3.UnitY, 2 * Above, out var hit, floor)
                ? new Footing(hit.Point.Y, hit.Normal, walker.GroundVelocity) : null,
        });
    }
}
