namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Get there over the roofs: a jump pad throws the player up, hoops lead him down. He also gets there on foot, or if he falls short or misses them
/// all.
/// </summary>
public sealed class FlyToTask : GoalTask
{
    /// <summary>Metres above the pad from which one has a view, and around it in which it is the shortest way.</summary>
    private const float High = 25, PadReach = 45;

    /// <summary>Upwards, in metres a second: just before the top, and when he falls for sure and the parachute can be opened.</summary>
    private const float Slowing = 5, Falling = -1.5f;

    /// <summary>Metres that a parachute glides before the first hoop, and between two of them: time enough to see where one hangs.</summary>
    private const float FirstHoop = 40, HoopSpacing = 18;

    /// <summary>Sinks so much for every metre that it glides if nobody steers. The last hoop stays above the ground.</summary>
    private const float Slope = 0.29f, LowestHoop = 6;

    /// <summary>How near to its middle counts as flown through, in metres.</summary>
    internal float hoopReach = 7;
    internal Template hoopPrefab = null!;
    [SelectiveString("SoundTypes")] internal string hoopSound = "";

    internal Transform pad = null!;

    /// <summary>Where the pad throws him, and where the hoops lead.</summary>
    internal Transform top = null!, landing = null!;

    /// <summary>What he gets for the way down if he is thrown without one.</summary>
    [SelectiveString("Item")] internal string parachute = "";

    /// <summary>The highest first.</summary>
    internal readonly List<SceneObject> hoops = [];
    private Lesson lesson;
    private bool hasLooked;

    /// <summary>What the player is told, one after the other, if he is taught at all.</summary>
    private enum Lesson { Pad, Parachute, Glide, Land, Over }

    private IParachutePlayerActor? Parachute => QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() as IParachutePlayerActor;

    public override void UpdateProcess()
    {
        var (player, velocity) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), QuestReferences.PlayerManagerInstance.GetPlayerVelocity());
        var isHigh = player.Y > pad.Position.Y + High;
        var isGliding = Parachute is not null;
        if (isGliding)
        {
            // Everybody holds W, and a dive into the roofs is not meant. After another key, pressed for too long, he comes back to the hoops.
            Parachute!.Course = Steer(player);
            if (lesson < Lesson.Glide) LookAhead();
            // With one lesson for all the way down he would seem to be stuck in it.
            Teach(player.Y > (top.Position.Y + landing.Position.Y) / 2 ? Lesson.Glide : Lesson.Land);
        }
        else if (!isHigh) hasLooked = false;
        else if (velocity.Y > Slowing) Pack();
        else if (!hasLooked) LookAhead();
        else if (velocity.Y < Falling && lesson == Lesson.Pad) Teach(Lesson.Parachute);

        var isUp = isGliding || isHigh;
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
        TurnTo(pad.Position);
        HangHoops(top.Position);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(hoopPrefab is not null && pad is not null && top is not null && landing is not null && parachute != "");
    }

    private void Teach(Lesson next)
    {
        for (; lesson < next; lesson++) QuestReferences.TutorialManagerInstance.SideRelease();
    }

    /// <summary>Stepping on the pad with his back to the sea he sees it now, and the hoops hang straight before him.</summary>
    private void LookAhead()
    {
        hasLooked = true;
        var body = QuestReferences.PlayerManagerInstance.GetPlayerTransform();
        body.Rotation = Maths.LookRotation((landing.Position - body.Position) with { Y = 0 });
        QuestReferences.CameraManagerInstance.GetCurrentMode().ResetCameraToDefaultPosition();
        HangHoops(body.Position);
    }

    private void HangHoops(Vector3 from)
    {
        TakeHoopsAway();
        var way = (landing.Position - from) with { Y = 0 };
        var (ahead, facing) = (Maths.Normalise(way), Maths.LookRotation(way));
        for (var metres = FirstHoop; metres < way.Length() && from.Y - Slope * metres > landing.Position.Y + LowestHoop; metres += HoopSpacing)
            hoops.Add(QuestReferences.PoolManagerInstance.GetFromPool(hoopPrefab, from + ahead * metres - Vector3.UnitY * (Slope * metres), facing));
    }

    private void Pack()
    {
        var (slots, storage) = (QuestReferences.SlotsManagerInstance, QuestReferences.StorageManagerInstance);
        if (slots.GetSupportItemInSlot(SupportItemSlot.BackPack) is { } worn && storage.GetItemCount(worn.GetName()) > 0) return;
        QuestReferences.PlayerHelper.HasBorrowedParachute |= !storage.IsItemBought(parachute);
        QuestReferences.LoanManagerInstance.Lend(parachute);
    }

    private void FlyThrough(Vector3 player)
    {
        foreach (var hoop in hoops)
        {
            if (!hoop.IsAlive || !hoop.IsActive || Vector3.Distance(player, hoop.Transform.Position) > hoopReach) continue;
            hoop.IsActive = false;
            if (hoopSound != "") QuestReferences.SoundManager.Play(hoopSound, hoop.Transform.Position, 0);
        }
    }

    /// <summary>The first hoop that he can still reach, or else where they lead.</summary>
    internal Vector3 Next(Vector3 player)
    {
        foreach (var hoop in hoops)
            if (hoop is { IsAlive: true, IsActive: true } && hoop.Transform.Position is var place && place.Y < player.Y
                && Vector3.Distance(player, Transform.Position) > Vector3.Distance(place, Transform.Position)) return place;
        return Transform.Position;
    }

    /// <summary>Beside the goal he has arrived, and need not turn round for it before the next wall.</summary>
    private Vector3 Steer(Vector3 player)
    {
        var next = Next(player);
        return next == Transform.Position && GetDistance() < radiusPointDetect ? player + QuestReferences.PlayerManagerInstance.GetPlayerTransform().Forward * HoopSpacing : next;
    }

    private void LetGo()
    {
        HideGoal();
        TakeHoopsAway();
    }

    private void TakeHoopsAway()
    {
        foreach (var hoop in hoops)
        {
            if (!hoop.IsAlive) continue;
            hoop.IsActive = true;
            QuestReferences.PoolManagerInstance.ReturnToPool(hoop);
        }
        hoops.Clear();
    }
}
