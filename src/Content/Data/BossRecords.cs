/*
 * Defines the boss, with its body, weapons and special moves, and the state graph that decides
 * what it does. All puts the record together and takes the graph from Assesses. The graph names
 * weapons and moves only by their position in the record's lists, so the lists and the constants
 * for them have to change together. Its states name each other by text, and Within and Beyond
 * supply the distances at which it changes from one to another.
 */
using static Ostrel.Zelkor.Common.StateWords<Ostrel.Zelkor.Mission.BossBehaviourController>;

namespace Ostrel.Zelkor.Content;

/// <summary>The opponents that quests can set on the player.</summary>
internal static class BossRecords
{
    /// <summary>
    /// Positions in usedWeapons and specialMoves, in that order: Revolver and Rockets count in the
    /// first list, Slam and Reckoning in the second. Reordering a list without changing these makes
    /// the boss use the wrong weapon or move.
    /// </summary>
    private const int Revolver = 0, Rockets = 1, Slam = 0, Reckoning = 1;

    /// <summary>Metres within which the boss strikes with its fists.</summary>
    private const float Reach = 4;

    public static BossDatabase All => new()
    {
        entities =
        [
            new()
            {
                // Both special moves have no cooldown, so their pace comes from the states of the
                // graph. The second one uses the name Assessing.Reckoning for the clip to replace,
                // the trigger and the state tag, so the animator controller has to know it under
                // that one name.
                bossName = "Boss/Transformer",
                controllerType = typeof(TransformerBossController),
                behaviourGraph = Assesses,
                modelPrefab = Assessor.Body,
                animatorAvatar = Assessor.Bones,
                animatorController = new(Assessing.Controller),
                maxHealth = 3200,
                damageResists = [new(DamageType.Bullet, 0.5f)],
                usedWeapons =
                [
                    new() { weaponName = "NPCWeapon/BOSS/Revolwer", AttackClip = Assessing.Shot, ActionMoment = Assessing.Fired,
                        PerformBone = HumanBone.RightHand, BoneOffset = new(0.09f, -0.30f, 0.03f) },
                    new() { weaponName = "NPCWeapon/BOSS/RocketLauncher", AttackClip = Assessing.Bow, ActionMoment = 0.63f,
                        PerformBone = HumanBone.UpperChest, BoneOffset = new(0, 0.55f, 0.10f) },
                ],
                specialMoves =
                [
                    new() { AnimationClip = Assessing.Slam, MoveResult = new HandsExplosionResult(ExplosionType.GroundSmashHeavy),
                        ResultMoment = Assessing.Struck, MoveColldown = 0 },
                    new()
                    {
                        AnimationClipToRewrite = Assessing.Reckoning, AnimationClip = Assessing.Reckon,
                        TriggerHash = Animator.Hash(Assessing.Reckoning), StateTagHash = Animator.Hash(Assessing.Reckoning),
                        MoveColldown = 0,
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// The boss's pattern. At first it comes near and shoots. After it has lost half of its health, it charges and strikes with
    /// both fists. After five shots or one blow it kneels for five seconds, in which the player can attack.
    /// </summary>
    private static StateGraph<BossBehaviourController> Assesses
    {
        // Each access builds a new graph with new actions and decisions.
        get
        {
            // These actions, and the decisions below them, are shared by several states of the
            // same graph.
            StateAction<BossBehaviourController> follow = new SetMovementPointToPlayerAction(),
                go = new StartStopMovementAction(true), stand = new StartStopMovementAction(false);
            StateDecision<BossBehaviourController> isHalf = new HealthDecision(0.5f), isDown = new PlayerIsDownDecision(), isDone = new HasMovedDecision(),
                isHeldUp = new IsHeldUpDecision();
            // Paired distances leave a gap so that the boss does not flicker between two states.
            // Rockets start beyond 32 metres and end within 28, so at 30 it keeps doing what it
            // did; likewise it stops to shoot within 15 and follows again beyond 20. Only "Comes"
            // and "Charges" set a speed; the other moving states set none of their own. "Has
            // struck" and "Has reckoned" wait until isDone is false again, because "Reckons" would
            // otherwise end at once on the result of the blow before it.
            return new("The Assessor")
            {
                { "Comes", Do(follow, new ChangeSpeedAction(3.2f), go), When(isHalf, "Charges"),
                    WhenAll([Within(15), new SeesPlayerDecision()], "Shoots"), When(Beyond(32), "Comes with rockets"), When(isHeldUp, "Shoots from there") },
                { "Comes with rockets", Do(follow, go, new AttackPlayerAction(Rockets)), When(isHalf, "Charges"),
                    When(Within(28), "Comes"), When(isDown, "Comes nearer") },
                { "Shoots", Do(stand, new AttackPlayerAction(Revolver)), When(new OutOfShotsDecision(Revolver), "Reckons"),
                    When(isDown, "Waits"), When(isHalf, "Charges"), When(Within(Reach), "Strikes"), When(Beyond(20), "Comes") },
                { "Charges", Do(follow, new ChangeSpeedAction(6), go), When(isDown, "Waits"), When(Within(Reach), "Strikes"),
                    When(Beyond(32), "Charges with rockets"), When(isHeldUp, "Shoots from there") },
                // Nobody is safe on a roof, on steps below a quay or in a boat.
                { "Shoots from there", Do(follow, go, new AttackPlayerAction(Revolver)), When(new OutOfShotsDecision(Revolver), "Reckons"),
                    When(isDown, "Waits"), When(isHeldUp, otherwise: "Comes") },
                { "Charges with rockets", Do(follow, go, new AttackPlayerAction(Rockets)), When(Within(28), "Charges"), When(isDown, "Comes nearer") },
                { "Strikes", Do(stand, new SpecialMoveAction(Slam)), When(isDone, "Has struck") },
                { "Has struck", Do(stand), When(isDone, otherwise: "Reckons") },
                { "Reckons", Do(stand, new SpecialMoveAction(Reckoning)), When(isDone, "Has reckoned") },
                { "Has reckoned", Do(stand), When(isDone, otherwise: "Comes") },
                { "Comes nearer", Do(follow, go), When(isDown, otherwise: "Comes") },
                { "Waits", Do(stand), When(isDown, otherwise: "Comes") },
            };
        }
    }

    /// <summary>
    /// The two differ only in the side of the limit on which they hold, so Within(28) and
    /// Beyond(32) are both false at 30 metres.
    /// </summary>
    private static RangeToPlayerDecision Within(float metres) => new(metres);
    private static RangeToPlayerDecision Beyond(float metres) => new(metres, isGreater: true);
}
