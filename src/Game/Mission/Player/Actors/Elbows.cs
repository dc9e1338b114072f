namespace Ostrel.Zelkor.Mission;

/// <summary>Makes people who stand in the player's way leap aside. His opponents and police officers stay.</summary>
/// <param name="sources">The layers on which people are found.</param>
public sealed class Elbows(LayerMask sources) : ISubBean
{
    private const float
        Politeness = 0.4f, // seconds for which the player waits before he pushes
        ArmsLength = 0.6f; // metres before him in which people leap aside

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;

    private readonly Collider[] inTheWay = new Collider[8];
    private float lastPushTime;

    /// <param name="heldUpFor">Seconds for which the player has been held up.</param>
    public void Use(Transform body, float heldUpFor)
    {
        if (heldUpFor < Politeness || Time.Now - lastPushTime < Politeness) return;
        lastPushTime = Time.Now;
        var count = Physics.Overlap(Form.Sphere(body.Position + Vector3.UnitY + body.Forward * ArmsLength, ArmsLength), inTheWay, new(sources, triggers: true));
        foreach (var collider in inTheWay.AsSpan(0, count))
        {
            if (collider.Get<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.NPC) continue;
            var id = source.GetID();
            if (!policeManager.IsIDCop(id) && !meleeTargetManager.IsOpponent(id)) universalDialer.Dial<IEvadeCarCollision>(id).JumpAside(id);
        }
        Array.Clear(inTheWay);
    }
}
