namespace Ostrel.Zelkor.Mission;

/// <summary>A box with a parachute at each corner. On the ground it folds up, and the vehicle in it is free.</summary>
public sealed class VehicleDeliveryBox : Behaviour
{
    /// <summary>Where the parachutes are fixed to a box of size 1.</summary>
    private static readonly Vector3[] dimensionUpCorners = [new(0.4f, 0.5f, 0.4f), new(0.4f, 0.5f, -0.4f), new(-0.4f, 0.5f, -0.4f), new(-0.4f, 0.5f, 0.4f)];

    internal SceneObject boxObject = null!;
    internal SceneObject[] parachuteObjects = [];
    internal float openAnimationTime = 1.2f;

    /// <summary>The size of box and parachutes while the box opens, from 0 to 1, depending on the share of the time that has passed.</summary>
    internal Curve folding = Curve.Ease((0, 1), (1, 0));

    private Vector3 size;
    private float openTimer;
    private Action? afterOpenAction;

    public void Init(Vector3 boxDimensions)
    {
        (openTimer, size) = (0, boxDimensions);
        for (var i = 0; i < parachuteObjects.Length; i++) parachuteObjects[i].Transform.LocalPosition = boxDimensions * dimensionUpCorners[i];
        Show(1);
    }

    public void Open(Action newAfterOpenAction) => (afterOpenAction, openTimer) = (newAfterOpenAction, openAnimationTime);

    protected override void OnCheck() => Require(boxObject is not null && parachuteObjects.Length == dimensionUpCorners.Length && openAnimationTime > 0);

    protected override void OnStep()
    {
        if (openTimer <= 0) return;
        openTimer -= Time.Delta;
        Show(folding[1 - Maths.Clamp01(openTimer / openAnimationTime)]);
        if (openTimer > 0) return;
        var action = afterOpenAction;
        afterOpenAction = null;
        action?.Invoke();
    }

    private void Show(float share)
    {
        // The lid sinks to the ground.
        boxObject.Transform.LocalScale = size with { Y = size.Y * share };
        boxObject.Transform.LocalPosition = new(0, size.Y * (share - 1) / 2, 0);
        foreach (var parachute in parachuteObjects) parachute.Transform.LocalScale = new(1, MathF.Max(0.02f, share), 1);
    }
}
