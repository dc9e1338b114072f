namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes room for the player where people stand in his way: they leap aside. His opponents stay, and officers take such things amiss.
/// </summary>
/// <param name="sources">Where people are found.</param>
public sealed class Elbows(LayerMask sources) : ISubBean
{
    /// <summary>Seconds for which he waits for them, and how far he reaches.</summary>
    private const float Politeness = 0.4f, ArmsLength = 0.6f;

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;

    private readonly Collider[] inTheWay = new Collider[8];
    private float lastPushTime;

    /// <param name="heldUpFor">Seconds for which he has not got on.</param>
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
