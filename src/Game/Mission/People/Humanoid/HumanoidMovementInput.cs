namespace Ostrel.Zelkor.Mission;

/// <summary>What a body on foot is asked to do in one physics step.</summary>
public record struct HumanoidMovementInput
{
    /// <summary>−1 to 1, along the look direction.</summary>
    public float ForwardInput { get; set; }

    /// <summary>−1 to 1, positive to the right.</summary>
    public float SideInput { get; set; }

    public Vector3 LookDirection { get; set; }

    /// <summary>The level direction to an opponent, to whom the body must not turn its back. With zero it faces the direction in which it goes.</summary>
    public Vector3 FaceDirection { get; set; }

    public bool JumpInput { get; set; }

    /// <summary>The body flies from a jump pad and hardly turns.</summary>
    public bool JumperMovement { get; set; }

    /// <summary>The body faces the look direction, whichever way it goes.</summary>
    public bool AimInput { get; set; }

    public bool SprintInput { get; set; }
    public bool JumpAsideInput { get; set; }
}
