namespace Ostrel.Zelkor.Content;

/// <summary>How somebody strikes by hand, one move after the other.</summary>
internal static class FightMoves
{
    public static IEnumerable<MeleeFightMoveInfo> With(float reach, bool kicks)
    {
        yield return Move(Clips.Jab, FootClips.FightGuard, reach, lands: 0.4f, HumanBone.LeftHand);
        yield return Move(Clips.Cross, FootClips.FightGuard, reach, lands: 0.45f);
        if (kicks) yield return Move(Clips.Kick, FootClips.FightGuard, reach + 0.3f, lands: 0.45f, HumanBone.RightFoot);
    }

    /// <param name="blows">As the weapon's sheet calls them.</param>
    public static IEnumerable<MeleeFightMoveInfo> Armed(string blows, float reach) => blows switch
    {
        "knife" => [Move(Blows.Stab, Blows.ArmedGuard, reach, 0.42f), Move(Blows.Slash, Blows.ArmedGuard, reach, 0.44f), Move(Blows.BackSlash, Blows.ArmedGuard, reach, 0.44f)],
        "stick" => [Move(Blows.Slash, Blows.ArmedGuard, reach, 0.44f), Move(Blows.BackSlash, Blows.ArmedGuard, reach, 0.44f)],
        "heavy" => [Move(Blows.Swing, Blows.HeavyGuard, reach, 0.43f), Move(Blows.Smash, Blows.HeavyGuard, reach, 0.44f)],
        _ => throw new AuthoringException($"There are no blows called \"{blows}\"."),
    };

    private static MeleeFightMoveInfo Move(AnimationClip strike, AnimationClip guard, float reach, float lands, HumanBone with = HumanBone.RightHand) => new()
    {
        hitAnimation = strike,
        idleAnimation = guard,
        attackBone = with,
        moveShift = reach,
        hitTimePercent = lands,
    };
}
