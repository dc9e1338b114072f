namespace Ostrel.Zelkor.Mission;

/// <summary>How people stand: on kerbs, stairs and slopes, and flying freely as soon as they leave the ground.</summary>
public static class Feet
{
    /// <summary>Puts a body on its feet, where it is and as fast as it is, with nowhere to go yet. Switch the walker off to let it go.</summary>
    /// <param name="isRiding">It goes along with moving ground.</param>
    public static Walker StandOn(this Body body, LayerMask ground, Collider capsule, float stepHeight = 0.4f, bool isRiding = true)
    {
        var walker = body.Get<Walker>() ?? body.Object.Add(new Walker());
        (walker.Capsule, walker.Floor, walker.StepHeight) = ((CapsuleCollider)capsule, ground, stepHeight);
        (walker.ThrownAt, walker.OnlyWalks, walker.IsRiding) = (float.PositiveInfinity, true, isRiding);
        // Of whoever has led it before.
        walker.Walk(default);
        walker.IsEnabled = true;
        walker.Stand();
        return walker;
    }
}
