namespace Ostrel.Zelkor.Content;

/// <summary>The blows and kicks in fights without guns.</summary>
internal static class FightMoves
{
    /// <summary>The game begins to count the time of a strike only this many seconds after the strike has begun.</summary>
    private const float HeadStart = 3 * Clock.Step;

    public static IEnumerable<MeleeFightMoveInfo> With(float reach, bool kicks)
    {
        yield return Move(Clips.Jab, FootClips.FightGuard, reach, lands: 0.4f, HumanBone.LeftHand);
        yield return Move(Clips.Cross, FootClips.FightGuard, reach, lands: 0.45f);
        if (kicks) yield return Move(Clips.Kick, FootClips.FightGuard, reach + 0.3f, lands: 0.45f, HumanBone.RightFoot);
    }

    /// <param name="blows">The names of the blows in the weapon's table.</param>
    public static IEnumerable<MeleeFightMoveInfo> Armed(string blows, float reach)
    {
        return blows switch
        {
            "knife" => [Light(Blows.Stab, 0.42f), Light(Blows.Slash, 0.44f), Light(Blows.BackSlash, 0.44f)],
            "stick" => [Light(Blows.Slash, 0.44f), Light(Blows.BackSlash, 0.44f)],
            "heavy" => [Heavy(Blows.Swing, 0.43f), Heavy(Blows.Smash, 0.44f)],
            _ => throw new AuthoringException($"There are no blows called \"{blows}\"."),
        };

        MeleeFightMoveInfo Light(AnimationClip strike, float lands) => Move(strike, Blows.ArmedGuard, reach, lands);
        MeleeFightMoveInfo Heavy(AnimationClip strike, float lands) => Move(strike, Blows.HeavyGuard, reach, lands);
    }

    /// <param name="lands">The share of the clip at which the arm or leg is stretched out farthest.</param>
    private static MeleeFightMoveInfo Move(AnimationClip strike, AnimationClip guard, float reach, float lands, HumanBone with = HumanBone.RightHand) => new()
    {
        hitAnimation = strike,
        idleAnimation = guard,
        attackBone = with,
        moveShift = reach,
        hitTimePercent = lands - HeadStart / strike.Seconds,
    };
}
