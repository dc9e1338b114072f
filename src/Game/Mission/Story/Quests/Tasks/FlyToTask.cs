namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Get to a place over the roofs: a jump pad throws the player up, and hoops lead him down. It also counts if he misses
/// the hoops, falls short or walks.
/// </summary>
public sealed class FlyToTask : GoalTask
{
    /// <summary>Metres.</summary>
    private const float
        High = 25, // above the pad, where the player has a view
        PadReach = 45; // around the pad, where the mark leads him to it

    /// <summary>The player's speed upwards, in metres a second.</summary>
    private const float
        Slowing = 5, // just before the top
        Falling = -1.5f; // when he clearly falls, and can open the parachute

    /// <summary>Metres that the parachute glides: time enough to see the next hoop.</summary>
    private const float
        FirstHoop = 40, // to the first hoop
        HoopSpacing = 18; // from one to the next

    private const float
        Slope = 0.29f, // metres that a parachute sinks for each metre that it glides, if nobody steers
        LowestHoop = 6; // metres of the last hoop above the ground, at least

    /// <summary>Metres from the middle of a hoop within which the player has flown through it.</summary>
    internal float hoopReach = 7;
    internal Template hoopPrefab = null!;
    [SelectiveString("SoundTypes")] internal string hoopSound = "";

    internal Transform pad = null!;

    internal Transform
        top = null!, // the place up to which the pad throws the player
        landing = null!; // the end of the row of hoops

    /// <summary>The parachute that the player is lent if he has none.</summary>
    [SelectiveString("Item")] internal string parachute = "";

    /// <summary>The highest first.</summary>
    internal readonly List<SceneObject> hoops = [];
    private Lesson lesson;
    private bool hasLooked;

    /// <summary>The lessons for the player, in their order.</summary>
    private enum Lesson { Pad, Parachute, Glide, Land, Over }

    private IParachutePlayerActor? Parachute => QuestReferences.CurrentActorProcessorInstance.GetCurrentActor() as IParachutePlayerActor;

    public override void UpdateProcess()
    {
        var (player, velocity) = (QuestReferences.PlayerManagerInstance.GetPlayerPosition(), QuestReferences.PlayerManagerInstance.GetPlayerVelocity());
        var isHigh = player.Y > pad.Position.Y + High;
        var isGliding = Parachute is not null;
        if (isGliding)
        {
            // The parachute keeps to the hoops by itself, because players go on holding W and would dive into the roofs. After they have
            // steered, it comes back to the hoops.
            Parachute!.Course = Steer(player);
            if (lesson < Lesson.Glide) LookAhead();
            // A second lesson for the lower half, so that the player sees that he gets on.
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

    /// <summary>Turns the player and the camera to the goal, whichever way he faced on the pad, and hangs the hoops straight before him.</summary>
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
        if (slots.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo worn && storage.GetItemCount(worn.GetName()) > 0) return;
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

    /// <summary>The first hoop that the player can still reach, or else the goal.</summary>
    internal Vector3 Next(Vector3 player)
    {
        foreach (var hoop in hoops)
            if (hoop is { IsAlive: true, IsActive: true } && hoop.Transform.Position is var place && place.Y < player.Y
                && Vector3.Distance(player, Transform.Position) > Vector3.Distance(place, Transform.Position)) return place;
        return Transform.Position;
    }

    /// <summary>
    /// The place to glide to. A player who is beside the goal already glides straight on, so that he does not turn round between the houses.
    /// </summary>
    private Vector3 Steer(Vector3 player)
    {
        var next = Next(player);
        return next == Transform.Position && GetDistance() < radiusPointDetect
            ? player + QuestReferences.PlayerManagerInstance.GetPlayerTransform().Forward * HoopSpacing : next;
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
