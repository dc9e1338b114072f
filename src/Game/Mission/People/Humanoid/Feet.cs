namespace Ostrel.Zelkor.Mission;

/// <summary>Lets people stand on kerbs, stairs and slopes. As soon as they leave the ground they fly freely.</summary>
public static class Feet
{
    /// <summary>Lets a body stand, at its present place and with its present speed. Switch the walker off to end that.</summary>
    /// <param name="isRiding">Whether it goes along with moving ground.</param>
    public static Walker StandOn(this Body body, LayerMask ground, Collider capsule, float stepHeight = 0.4f, bool isRiding = true)
    {
        var walker = body.Get<Walker>() ?? body.Object.Add(new Walker());
        (walker.Capsule, walker.Floor, walker.StepHeight) = ((CapsuleCollider)capsule, ground, stepHeight);
        (walker.ThrownAt, walker.OnlyWalks, walker.IsRiding) = (float.PositiveInfinity, true, isRiding);
        // Forgets where the body's last owner wanted to go.
        walker.Walk(default);
        walker.IsEnabled = true;
        walker.Stand();
        return walker;
    }
}
