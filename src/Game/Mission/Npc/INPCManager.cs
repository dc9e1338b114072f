namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the characters that act on their own around the player.</summary>
public interface INPCManager : IDialableManager
{
    void RemoveAllNotQuestActorNPC();

    /// <summary>Fills the map with every living character, by runtime id.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    /// <summary>Where to aim at a character: its spine while it lies limp. None for an id that is not held.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>The player's team-mate turns against this attacker.</summary>
    void AddTargetForTeammate(int targetId);

    /// <param name="ratio">The share of full health that the team-mate gets back.</param>
    void RefreshTeammateHealth(float ratio);
}

/// <summary>The body of any human character in the scene.</summary>
public interface IBaseNPCPresenter
{
    Animator GetAnimator();
    Transform GetTransform();
    SceneObject GetModel();
    ModelHelper GetModelHelper();

    /// <summary>It lies or flies limp.</summary>
    bool IsRagdoll => false;
}

/// <summary>Characters that can leap out of a car's way.</summary>
public interface IEvadeCarCollision : IDialableManager
{
    void JumpAside(int id);
}
