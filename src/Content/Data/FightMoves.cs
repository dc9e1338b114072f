namespace Ostrel.Zelkor.Content;

/// <summary>How somebody strikes by hand, one move after the other.</summary>
internal static class FightMoves
{
    public static IEnumerable<MeleeFightMoveInfo> With(float reach, bool kicks)
    {
        yield return Move(Clips.Jab, HumanBone.LeftHand, reach, lands: 0.4f);
        yield return Move(Clips.Cross, HumanBone.RightHand, reach, lands: 0.45f);
        if (kicks) yield return Move(Clips.Kick, HumanBone.RightFoot, reach + 0.3f, lands: 0.45f);
    }

    private static MeleeFightMoveInfo Move(AnimationClip strike, HumanBone with, float reach, float lands) => new()
    {
        hitAnimation = strike,
        idleAnimation = FootClips.FightGuard,
        attackBone = with,
        moveShift = reach,
        hitTimePercent = lands,
    };
}
