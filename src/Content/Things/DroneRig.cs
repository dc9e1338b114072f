/*
 * Builds the drone as a scene template together with the animator that moves it. The clips move
 * and turn just the bone "Frame", and the mesh, rotors, hum and muzzle hang below the object of
 * that name, so they share one motion. DronePresenter supplies the names of the animator's
 * parameters and receives the finished animator and the muzzle.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The drone that protects the player. It moves gently up and down, jerks back with every shot and sometimes turns a somersault.</summary>
internal static class DroneRig
{
    public const float ShotSeconds = 0.16f;

    private static readonly TriggerParameter shoot = new(DronePresenter.ShootAnimationStateName), flip = new(DronePresenter.FlipAnimationStateName);
    private static readonly FloatParameter rate = new(DronePresenter.ShootRateAnimationParametrName, 1);
    private static readonly Skeleton frame = new([new("Frame", "", default, Moves: true)]);

    private static readonly AnimatorController flight = new("Drone", c =>
    {
        var layer = c.Layer("Base Layer");
        // The loop closes without a jump because 2.4 seconds hold two waves of 1.2 and one of 2.4,
        // so every curve is back at zero.
        layer.State("Hover",
            Clip("hover", 2.4f, true, static time => (new(0, 0.05f * Wave(time, 1.2f), 0), new(2 * Wave(time, 1.2f), 0, 4 * Wave(time, 2.4f)))));
        layer.State("Shot", Clip("shot", ShotSeconds, false, static time => (new(0, 0, -0.07f * Jolt(time)), new(-7 * Jolt(time), 0, 0))), speedBy: rate)
            .To("Hover", fade: 0.1f);
        layer.State("Flip", Clip("flip", 0.7f, false, static time =>
        {
            // Halfway, at 0.35 seconds, the drone is 0.5 higher and has rolled 180 degrees. It
            // ends at 360 degrees and height 0, which looks like the start of Hover, so a fade of
            // 0 does not show.
            var share = time / 0.7f;
            return (new(0, 0.5f * MathF.Sin(share * MathF.PI), 0), new(0, 0, 360 * Maths.SmoothStep(0, 1, share)));
        })).To("Hover", fade: 0);
        layer.Any.To("Shot", shoot, fade: 0.02f);
        layer.Any.To("Flip", flip, fade: 0);
    });

    public static readonly Template Drone = new("Drone", o =>
    {
        o.Layer = GameLayers.Effects;
        var body = o.Add("Body");
        var animator = body.Add(new Animator { Skeleton = frame, Controller = flight });
        var figure = body.Add("Frame").Add("Drone");
        var view = figure.Scaled(1.25f).Add(new MeshView { Shape = Gear.Drone.Shape });
        figure.Add(new Rotors { View = view });
        figure.Add(new SoundSource { Clip = Audio.Effect("drone.hum"), Style = SoundSources.StyleOf(SoundSources.Find("thing")), PlaysAtOnce = true });
        // The marker is measured on the unscaled model, so the muzzle must stay below the scaled
        // figure to sit on the barrel.
        o.Add(new DronePresenter { animator = animator,
            muzzle = figure.Add("Muzzle").At(Gear.Drone.Markers.Find(place => place.Name == "muzzle").At).Transform });
    });

    private static float Wave(float time, float period) => MathF.Sin(time / period * MathF.Tau);
    /// <summary>
    /// Rises straight to 1 within 0.03 seconds, then eases back to 0 at ShotSeconds; at 0.095
    /// seconds it is at one half.
    /// </summary>
    private static float Jolt(float time) => time < 0.03f ? time / 0.03f : 1 - Maths.SmoothStep(0, 1, (time - 0.03f) / (ShotSeconds - 0.03f));

    private static AnimationClip Clip(string name, float seconds, bool loops, Func<float, (Vector3 At, Vector3 Turned)> place) =>
        new(name, frame, seconds, loops, (time, pose) =>
        {
            var (at, turned) = place(time);
            pose.Move("Frame", at.X, at.Y, at.Z);
            pose.Turn("Frame", turned.X, turned.Y, turned.Z);
        });

    private sealed class Rotors : Behaviour
    {
        private const float Speed = 47;

        internal required MeshView View;

        protected override void OnFrame() => View.Spin("rotor", Speed * Time.Delta);
    }
}
