namespace Ostrel.Zelkor.Mission;

/// <summary>Launches people and things that touch a jump pad.</summary>
public interface IJumperManager : IBean
{
    /// <summary>Quests switch all pads off for a while, and then set this back to its old value.</summary>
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
