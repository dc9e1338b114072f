namespace Ostrel.Zelkor.Mission;

/// <summary>Launches people and things that touch a jump pad.</summary>
public interface IJumperManager : IBean
{
    /// <summary>Whether the jump pads work. A quest that switches them off must restore the old value afterwards.</summary>
    bool AllObjectsEnable { get; set; }

    /// <summary>Called by a pad for what has entered it.</summary>
    void JumperTriggerEnter(SimpleJumper jumper, Collider collider);
}

/// <summary>Owns things that jump pads launch.</summary>
public interface IJumperReactableManager : IDialableManager
{
    /// <param name="force">A change of velocity.</param>
    void ApplyJumperForce(int id, Vector3 force);
}
