/*
 * Tests melee by raising the player's input events and reading what his opponents lose in HP. A
 * test first calls Meet or MeetTwo, which bring in the enemies, then presses inputs and lets time
 * pass with Play or Count. Play is the heart of it: it runs the frames, holds in place whoever is
 * listed in `places`, and then calls back, so that measurements are taken once a frame.
 */
using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>The player's fists against people who do not stand still.</summary>
public sealed class FistTests
{
    [Theory]
    [InlineData(1, false), InlineData(2, false), InlineData(1, true), InlineData(2, true)]
    public void An_officer_cannot_back_away_from_them_for_ever(int stars, bool runs)
    {
        using var arena = new Arena(stars);
        arena.Meet("NPC/Police1Normal", 3);
        // Officers keep away from somebody who shoots at the police.
        arena.Shoot();
        arena.Press(InputType.VerticalMove, runs ? 1 : 0);
        arena.Press(InputType.Shoot, 1);
        var blows = arena.Count(4);
        Assert.True(blows >= 4, $"{blows} blows in four seconds.");
    }

    /// <summary>A player who only steps back keeps looking at his opponent. If he goes on, he turns round and runs.</summary>
    [Fact]
    public void He_steps_back_with_his_eyes_on_whom_he_fights()
    {
        using var arena = new Arena(0);
        arena.Meet("NPC/DefaultNPC", 1.5f);
        arena.Press(InputType.Shoot, 1);
        arena.Count(1.2f);
        arena.Press(InputType.Shoot, 0);
        arena.Press(InputType.VerticalMove, -1);
        var (place, turned) = (arena.Player.GetPlayerPosition(), 0f);
        // The widest angle of the whole second is kept, since a short turn away would not show in
        // the angle at its end.
        arena.Play(1, () => turned = MathF.Max(turned, arena.TurnedAway));
        Assert.InRange(turned, 0, 30);
        Assert.InRange(Vector3.Distance(place, arena.Player.GetPlayerPosition()), 0.8f, 3);
        arena.Play(1.5f);
        // The input is still held at -1, so after two and a half seconds of it he must have turned
        // his back.
        Assert.InRange(arena.TurnedAway, 120, 180);
    }

    /// <summary>Two fight him: one right before him, the other nearer, but aside.</summary>
    [Fact]
    public void They_hit_whom_he_looks_at_until_he_looks_at_another()
    {
        using var arena = new Arena(0);
        var (before, beside) = arena.MeetTwo(new(0, 0, 2.4f), new(1.3f, 0, 0.3f));
        arena.LookAt(before);
        arena.Press(InputType.Shoot, 1);
        arena.Play(2);
        // Not one point may go to the man aside, although he stands nearer: about 1.3 m away
        // against 2.4 m.
        Assert.Equal((true, 0), (arena.Harm(before) > 20, arena.Harm(beside)));
        arena.LookAt(beside);
        var harm = arena.Harm(before);
        arena.Play(2);
        Assert.Equal((true, harm), (arena.Harm(beside) > 20, arena.Harm(before)));
    }

    private sealed class Arena(int stars) : ArenaYard
    {
        /// <summary>
        /// Filled by MeetTwo and not by Meet, so an enemy from Meet moves freely.
        /// </summary>
        private readonly Dictionary<int, Vector3> places = [];

        private int Foe => Enemies[0];
        public new PlayerManager Player => base.Player;

        public void Meet(string type, float distance)
        {
            Run(0.5f);
            Enter(type, 1, distance);
            KeepAlive();
        }

        public void Press(InputType key, float value) => Inputs.RaiseInputEvent(key, value);

        /// <summary>
        /// Hits the enemy directly with a bullet of 1 damage in the player's name, without a
        /// weapon. Count takes its starting value afterwards.
        /// </summary>
        public void Shoot() => Ward.Of(Foe).Hit(new()
        {
            OwnerId = Foe, OtherId = Player.GetPlayerID(), Damage = 1, DamageType = DamageType.Bullet, HitPos = Ward.Of(Foe).GetInstancePosition() + Vector3.UnitY, HitDir = Vector3.UnitZ,
        });

        /// <summary>The blows that land in this many seconds.</summary>
        public int Count(float seconds)
        {
            var (blows, harm) = (0, Harm(Foe));
            Play(seconds, () =>
            {
                // A rise of more than 1 point within a frame is one blow: harm of 1, 13, 13, 25
                // gives two. Two blows in the same frame count as one.
                if (Harm(Foe) > harm + 1) blows++;
                harm = Harm(Foe);
            });
            return blows;
        }

        /// <summary>In degrees.</summary>
        public float TurnedAway => Maths.Angle(Player.GetPlayerTransform().Forward, (Ward.Of(Foe).GetInstancePosition() - Player.GetPlayerPosition()) with { Y = 0 });

        /// <summary>Two who fight him, but stay where they are.</summary>
        public (int, int) MeetTwo(Vector3 first, Vector3 second)
        {
            Run(0.5f);
            Enter(["NPC/DefaultNPC", "NPC/DefaultNPC"], 3);
            KeepAlive();
            Run(1);
            foreach (var (id, place) in ((int, Vector3)[])[(Enemies[0], first), (Enemies[1], second)]) places[id] = Player.GetPlayerPosition() + place;
            Play(0.2f);
            return (Enemies[0], Enemies[1]);
        }

        /// <summary>
        /// Counted down from a million HP, so it means something just for enemies who began with
        /// that many.
        /// </summary>
        public float Harm(int id) => 1000000 - Ward.StatusOf(id).CurrentHP;

        /// <summary>
        /// Needs an id that MeetTwo has put into `places`; another one throws.
        /// </summary>
        public void LookAt(int id)
        {
            var way = places[id] - Player.GetPlayerPosition();
            // The turn is set anew each frame in proportion to the angle that is left, so it slows
            // down towards the end: 30 degrees ask for -180 / FastestTurn.
            Play(1, () => Press(InputType.Horizontal, Maths.DeltaAngle(Cameras.GetGameCameraTransform().Euler.Y, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees) * -6 / Controls.FastestTurn));
            Press(InputType.Horizontal, 0);
        }

        public void Play(float seconds, Action? each = null)
        {
            for (var left = seconds; left > 0; left -= Clock.Step)
            {
                World.Frame();
                // Done after the frame and before the callback, which therefore sees them where
                // they belong, whatever the frame did to them.
                foreach (var (id, place) in places) Ward.Of(id).Presenter.GetTransform().Position = place;
                each?.Invoke();
            }
        }

        protected override void Build(Scene scene)
        {
            StandIn.Of<IPoliceManager>(("CurrentCriminalStars", _ => stars));
            base.Build(scene);
        }
    }
}
