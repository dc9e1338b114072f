namespace Ostrel.Zelkor.Mission;

/// <summary>A kind of robot car: the character and the car that it can be.</summary>
public sealed class TransformerInfo : IInfo
{
    [SelectiveString("Transformer")] internal string transformerName = "";
    internal string npcName = "", vehicleName = "";
    internal Template transformationPrefab = null!;
    internal Skeleton animatorAvatar = null!;
    internal float maxHealth = 1000;

    public string NpcName => npcName;
    public string VehicleName => vehicleName;

    /// <summary>The model that is shown while it changes. It carries a <see cref="TransformerModelHelper"/>.</summary>
    public Template TransformationPrefab => transformationPrefab;

    /// <summary>The bones that the animation of the change moves.</summary>
    public Skeleton AnimatorAvatar => animatorAvatar;

    /// <summary>The health of the robot and of the car.</summary>
    public float MaxHealth => maxHealth;

    public string GetName() => transformerName;
}

public sealed class TransformerDatabase : Database<TransformerInfo>;

/// <summary>A robot car in the shape of a car. Nobody sits in it.</summary>
public sealed class TransformerVehicleStatus(TransformerInfo transformerInfo) : CarStatus
{
    public override float MaxHealth() => transformerInfo.MaxHealth;
    public override bool PlayerCantUse() => false;
}

public enum TransformerState
{
    None = 0,
    TransformationToRobot = 1,
    TransformationToVehicle = 2,
    Robot = 3,
    Vehicle = 4,
}
