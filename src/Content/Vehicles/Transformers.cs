/*
 * Defines how robot cars change shape, from the animation to the objects that show it. A trigger
 * starts a clip that moves a single bone between height 0, the car, and 1, the robot. Changing
 * copies that height to the body in each late frame. All describes the two kinds and the templates
 * that Build fills, while TransformerShare puts the manager with the Presenter template into the
 * mission scene.
 */
using static Ostrel.Zelkor.Mission.TransformationPresenter;

namespace Ostrel.Zelkor.Content;

/// <summary>The two kinds of robot car, and how they change their shape.</summary>
internal static class Transformers
{
    /// <summary>
    /// The bone, the clips and the child object made in Build share this name, so that the animated
    /// height arrives where Changing reads it.
    /// </summary>
    private const string Progress = "Change";
    private const float Seconds = 2.2f;

    /// <summary>A skeleton with a single bone. Its position tells how far the change has gone.</summary>
    private static readonly Skeleton progress = new([new RestBone(Progress, "", default, Moves: true)]);

    /// <summary>
    /// Static fields are set from top to bottom. This one and Presenter use progress, so it has to
    /// stay above them.
    /// </summary>
    private static readonly AnimatorController changes = new("Robot car", static controller =>
    {
        var layer = controller.Layer("Shape");
        // Waiting has no clip and leaves only by a trigger. Robot and Vehicle have no way out, so
        // one run makes one change.
        layer.State("Waiting").To("Standing up", new TriggerParameter(ToRobotAnimation), fade: 0)
            .To("Folding up", new TriggerParameter(ToVehicleAnimation), fade: 0);
        layer.State("Standing up", Run("stand up", 0, 1)).To("Robot", fade: 0);
        layer.State("Folding up", Run("fold up", 1, 0)).To("Vehicle", fade: 0);
        // The clip stays at 1, the value at which standing up ends, so the switch without a fade
        // shows no jump.
        layer.State("Robot", Run("is a robot", 1, 1), IsRobotTag);
        layer.State("Vehicle", Run("is a car", 0, 0), IsVehicleTag);
    });

    public static readonly Template Presenter = new("Changing robot car", static o =>
    {
        o.Layer = GameLayers.Vehicles;
        o.Add(new Body { Mass = 2000, IsKinematic = true });
        o.Add(new TransformationPresenter { animator = o.Add(new Animator { Skeleton = progress, Controller = changes }) });
    });

    /// <summary>
    /// Each read builds new entries and templates.
    /// </summary>
    public static TransformerDatabase All => new()
    {
        entities = [Kind("Transformer/TransformerCivilian", RobotCar.Model, 1200), Kind("Transformer/TransformerPolice", RobotCar.Police, 1500)],
    };

    /// <summary>
    /// The vehicle name must equal the one that the vehicle's design passes to its base, as
    /// StandUpGuy does with "Transformer/TransformerCivilian Vehicle".
    /// </summary>
    private static TransformerInfo Kind(string id, Model look, float health) => new()
    {
        transformerName = id, npcName = $"{id} Npc", vehicleName = $"{id} Vehicle", maxHealth = health, animatorAvatar = progress,
        transformationPrefab = new($"{id} changing", o => Build(o, look)),
    };

    /// <summary>
    /// Height goes evenly from one value to the other: standing up is at 0.5 after 1.1 seconds,
    /// folding up at 0.75 after 0.55.
    /// </summary>
    private static AnimationClip Run(string name, float from, float to) =>
        new($"robot car: {name}", progress, Seconds, false, (time, pose) => pose.Move(Progress, 0, Maths.Lerp(from, to, time / Seconds), 0));

    private static void Build(SceneObject o, Model look)
    {
        o.Layer = GameLayers.Vehicles;
        o.Transform.LocalScale = new(RobotBody.Height);
        LimpLimb.AddBones(o, RobotBody.Bones);
        o.Add(new Changing { Body = RobotBody.Add(o, look), Progress = o.Add(Progress).Transform });
        var model = o.Add(new TransformerModelHelper
        {
            // The collider begins above the height of kerbs, and narrow enough not to touch things beside the car.
            vehicleColliders = [Solid("Car", new(0, 0.85f, 0), look.Body with { Y = 0.9f })],
            robotColliders = [Solid("Robot", new(0, 1.95f, 0), new(1.7f, 2.7f, 0.9f))],
        });
        model.InitLinks();

        Collider Solid(string name, Vector3 middle, Vector3 size)
        {
            var solid = o.Add(name);
            // Undoes the scale of the parent, so that centre and size are in metres. The car's box
            // then reaches from 0.40 to 1.30 above the ground.
            solid.Transform.LocalScale = new(1 / RobotBody.Height);
            solid.Add(new CollisionEnterRouter());
            return solid.Add(new BoxCollider { Center = middle, Size = size, IsEnabled = false });
        }
    }

    /// <summary>Moves the parts of the car as far as the animation says.</summary>
    private sealed class Changing : Behaviour
    {
        public required RobotBody Body { get; init; }
        /// <summary>
        /// Within this class the name means the animated object and hides the constant of the outer
        /// class.
        /// </summary>
        public required Transform Progress { get; init; }

        protected override void OnLateFrame() => Body.Share = Progress.LocalPosition.Y;
    }
}

/// <summary>The managers of robot cars.</summary>
[Share(SceneNames.Mission)]
file sealed class TransformerShare : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Robot cars", new TransformerManager
    {
        transformerPresenterPrefab = Transformers.Presenter, transformationCheckMask = GameLayers.City | GameLayers.Props | GameLayers.Vehicles,
    });
}
