namespace Ostrel.Zelkor.Mission;

/// <summary>A piece of a vehicle's model that can be switched on and off.</summary>
public class VehiclePart
{
    /// <summary>The object that is switched, if there is one.</summary>
    public SceneObject? Root;

    public void SetActivePart(bool value)
    {
        if (Root is not null) Root.IsActive = value;
    }

    public bool IsActivePart() => Root is { IsActiveInHierarchy: true };
}
