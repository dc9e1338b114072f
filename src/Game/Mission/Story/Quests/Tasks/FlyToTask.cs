namespace Ostrel.Zelkor.Mission;

/// <summary>Get there over the roofs: a jump pad throws the player up, hoops lead him down. Whoever walks, falls short or misses them all gets there as well.</summary>
public sealed class FlyToTask : GoalTask
{
    /// <summary>Metres above the pad from which one has a view, and around it in which it is the shortest way.</summary>
    private const float High = 25, PadReach = 45;

    /// <summary>Upwards, in metres a second: just before the top, and when he falls for sure and the parachute can be opened.</summary>
    private const float Slowing = 5, Falling = -1.5f;

    /// <summary>How near to its middle counts as flown through, in metres.</summary>
    internal float hoopReach = 7;
    internal Template hoopPrefab = null!;
    [SelectiveString("SoundTypes")] internal string hoopSound = "";

    /// <summary>In the order in which they are flown through, the highest first.</summary>
    internal Transform[] hoops = [];
    internal Transform pad = null!;

    /// <summary>Whoever is thrown without one gets this for the way down.</summary>
    [SelectiveString("Item")] internal string parachute = "";

    private readonly List<SceneObject> shown = [];
    private Lesson lesson;
    private bool hasLooked;

    /// <summary>What the player is told, one after the other, if he is taught at all.</summary>
    private enum Lesson { Pad, Parachute, Glide, Over }

    private bool IsGliding => QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() is IParachutePlayerActor;

    public override void UpdateProcess()
    {
        var (player, velocity) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), QuestReferences.PlayerManagerInstance.GetPlayerVelocity());
        var isHigh = player.Y > pad.Position.Y + High;
        if (IsGliding)
        {
            if (lesson < Lesson.Glide) LookAhead();
            Teach(Lesson.Glide);
        }
        else if (!isHigh) hasLooked = false;
        else if (velocity.Y > Slowing) Pack();
        else if (!hasLooked) LookAhead();
        else if (velocity.Y < Falling && lesson == Lesson.Pad) Teach(Lesson.Parachute);

        var isUp = IsGliding || isHigh;
        if (isUp) FlyThrough(player);
        Mark(isUp ? Next(player) : Vector3.Distance(player, pad.Position) < PadReach ? pad.Position : Transform.Position);
        if (isUp || GetDistance() > radiusPointDetect) return;
        LetGo();
        Teach(Lesson.Over);
        FinishTask();
    }

    public override void QuestFail()
    {
        base.QuestFail();
        LetGo();
    }

    protected override void SetUpTask()
    {
        LetGo();
        lesson = Lesson.Pad;
        ShowGoal();
        foreach (var hoop in hoops) shown.Add(QuestReferences.PoolManagerInstance.GetFromPool(hoopPrefab, hoop.Position, hoop.Rotation));
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(hoopPrefab is not null && pad is not null && hoops.Length > 0 && parachute != "");
    }

    private void Teach(Lesson next)
    {
        for (; lesson < next; lesson++) QuestReferences.TutorialManagerInstance.SideRelease();
    }

    /// <summary>Whoever stepped on the pad with his back to the sea sees it now, and glides towards it.</summary>
    private void LookAhead()
    {
        hasLooked = true;
        var body = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        body.Rotation = Maths.LookRotation((hoops[^1].Position - body.Position) with { Y = 0 });
        QuestReferences.CameraManagerInstance.GetCurrentMode().ResetCameraToDefaultPosition();
    }

    private void Pack()
    {
        var (slots, storage) = (QuestReferences.SlotsManagerInstance, QuestReferences.StorageManagerInstance);
        if (slots.GetSupportItemInSlot(SupportItemSlot.BackPack) is not { } worn || storage.GetItemCount(worn.GetName()) == 0) QuestReferences.LoanManagerInstance.Lend(parachute);
    }

    private void FlyThrough(Vector3 player)
    {
        for (var i = 0; i < shown.Count; i++)
        {
            if (!shown[i].IsAlive || !shown[i].IsActive || Vector3.Distance(player, hoops[i].Position) > hoopReach) continue;
            shown[i].IsActive = false;
            if (hoopSound != "") QuestReferences.SoundManager.Play(hoopSound, hoops[i].Position, 0);
        }
    }

    /// <summary>The first hoop that he can still reach, or else where they lead.</summary>
    private Vector3 Next(Vector3 player)
    {
        for (var i = 0; i < shown.Count; i++)
            if (shown[i] is { IsAlive: true, IsActive: true } && hoops[i].Position.Y < player.Y && Vector3.Distance(player, Transform.Position) > Vector3.Distance(hoops[i].Position, Transform.Position)) return hoops[i].Position;
        return Transform.Position;
    }

    private void LetGo()
    {
        HideGoal();
        foreach (var hoop in shown)
        {
            if (!hoop.IsAlive) continue;
            hoop.IsActive = true;
            QuestReferences.PoolManagerInstance.ReturnToPool(hoop);
        }
        shown.Clear();
    }
}
