using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>
/// A round through an alley, along walls, past a pillar, under a bridge and up a few steps. Something moves along it, one
/// camera mode follows, and the mouse looks around.
/// </summary>
public abstract class CameraYard : Yard
{
    private static readonly Vector3[] course =
    [
        new(0, 0, 0), new(0, 0, 30), new(1.2f, 0, 34), new(1.2f, 0, 60), new(6, 0, 66), new(16, 0.6f, 66), new(24, 0.6f, 62), new(24, 0, 40), new(21, 0, 30), new(21, 0, 8),
        new(14, 0, -4), new(4, 0, -6),
    ];

    private readonly ShortMemory options = new();

    protected abstract string Mode { get; }
    protected virtual string Config => "";

    /// <summary>Metres a second.</summary>
    protected virtual float Speed => 5;

    protected CameraManager Cameras { get; private set; } = null!;
    protected IInputManager Inputs { get; private set; } = null!;
    protected Rider Target { get; private set; } = null!;
    protected Transform View => Cameras.GetGameCameraTransform();
    protected float Heading => View.Euler.Y;
    protected float Pitch => Maths.DeltaAngle(0, View.Euler.X);

    protected override CollisionRules Rules => GameLayers.Rules;

    protected CameraYard()
    {
        World.Frame();
        Cameras.SetMode(Mode, Config);
        Cameras.SetFollowTarget(Target.Transform, false);
        if (Target.Size != default) Cameras.SetFollowTargetBounds(Vector3.UnitY * Target.Size.Y / 2, Target.Size);
        World.Frame();
    }

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        AddBlock(scene, new(-2.4f, 3, 45), new(2, 6, 34));      // an alley
        AddBlock(scene, new(4, 3, 47), new(3, 6, 30));
        AddBlock(scene, new(9, 2, 62.5f), new(0.6f, 4, 0.6f));   // a pillar
        AddBlock(scene, new(16, 0.15f, 66), new(12, 0.3f, 5));   // steps
        AddBlock(scene, new(17, 0.45f, 66), new(9, 0.3f, 5));
        AddBlock(scene, new(24, 3.6f, 45), new(9, 0.8f, 5));     // a bridge
        AddBlock(scene, new(18.9f, 2, 18), new(3, 4, 16));       // a wall to walk along
        scene.AddBeans("Options", options);
        Inputs = scene.AddBeans("Inputs", new InputManager(), Controls.Hands).Need<InputManager>();
        scene.AddBeans("Look", o => o.Add(new Canvas()).Add(Layers(LookPad(out _))));
        Cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        scene.Add("Target", o =>
        {
            o.Layer = GameLayers.Player;
            o.Add(new Body { IsKinematic = true });
            o.Add(Target = new Rider { Course = course, Speed = Speed });
            AddTarget(o);
        });
    }

    /// <summary>What rides along the course.</summary>
    protected virtual void AddTarget(SceneObject o) => Casting.Hero().Add(o, OnFoot.Controller);

    /// <summary>A vehicle that slides along until real ones drive.</summary>
    protected void AddVehicle(SceneObject o, Model model)
    {
        o.Draw(model);
        Target.Size = model.Body;
    }

    protected static void AddBlock(Scene scene, Vector3 at, Vector3 size) => scene.Add("Block", o =>
    {
        o.At(at).Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(0x7A9AA8, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });

    /// <summary>Turns the view as a hand does, by degrees to the right and down, within a tenth of a second.</summary>
    protected void Look(float right, float down)
    {
        Inputs.RaiseInputEvent(InputType.Horizontal, -right * 10 / Controls.FastestTurn);
        Inputs.RaiseInputEvent(InputType.Vertical, down * 10 / Controls.FastestTurn);
        Run(0.1f);
        Inputs.RaiseInputEvent(InputType.Horizontal, 0);
        Inputs.RaiseInputEvent(InputType.Vertical, 0);
        World.Frame(); // cameras of vehicles move with the next step
    }

    protected bool ShowsInsideOfWall()
    {
        Cameras.GetNearClipPlaneSize(out var halfWidth, out var halfHeight);
        var near = Cameras.GameCamera.Near;
        return !Physics.IsFree(Form.Box(View.Position + View.Forward * near, new(2 * halfWidth, 2 * halfHeight, 0.01f), View.Rotation), GameLayers.City);
    }

    [Fact]
    public void It_goes_along_everywhere_and_never_shows_the_inside_of_a_wall()
    {
        for (var second = 0; second < 40; second++)
        {
            Look(second % 3 * 25 - 20, second % 5 * 8 - 16);
            for (var i = 0; i < 45; i++)
            {
                World.Frame();
                Assert.False(ShowsInsideOfWall(), $"A wall is open after {second} s, at {Target.Transform.Position}.");
                Assert.InRange(Vector3.Distance(View.Position, Target.Transform.Position), 0, 20);
            }
        }
    }
}

/// <summary>Goes round and round, and faces where it goes.</summary>
public sealed class Rider : Behaviour
{
    private float way;
    private Vector3 forward = Vector3.UnitZ;

    internal Vector3[] Course = [];
    internal float Speed;

    /// <summary>For vehicles: the size that the camera keeps clear of.</summary>
    internal Vector3 Size;

    internal bool IsStill;

    protected override void OnStep()
    {
        if (IsStill) return;
        way += Speed * Clock.Step;
        var place = At(way);
        var ahead = Maths.Normalise(At(way + 1) - place with { Y = At(way + 1).Y });
        forward = Maths.Normalise(Maths.Lerp(forward, ahead, 0.15f));
        Transform.Place(place, Maths.LookRotation(forward));
    }

    private Vector3 At(float metres)
    {
        for (var i = 0; ; i = (i + 1) % Course.Length)
        {
            var (from, to) = (Course[i], Course[(i + 1) % Course.Length]);
            var length = Vector3.Distance(from, to);
            if (metres <= length) return Vector3.Lerp(from, to, metres / length);
            metres -= length;
        }
    }
}
