namespace Ostrel.Zelkor.Content;

/// <summary>The models of weapons in the hand, with the places that the game needs on them. A model is built when it is first shown.</summary>
internal static class HeldWeapon
{
    private static readonly Dictionary<(string, uint?), Template> templates = [];

    /// <param name="paint">The main colour, if it differs from the model's own.</param>
    public static Template Of(string model, uint? paint = null)
    {
        lock (templates)
        {
            if (!templates.TryGetValue((model, paint), out var template))
                templates[(model, paint)] = template = new($"Held {model} {paint:X6}", o => Build(o, Models.Find(model), paint));
            return template;
        }
    }

    private static void Build(SceneObject o, Model model, uint? paint)
    {
        var body = o.Add("Model").At(-GunHold.GripOf(model.Name)).Turned(GunHold.TiltOf(model.Name), 0, 0);
        var view = body.Add(new MeshView { Shape = model.Shape });
        if (paint is { } colour)
        {
            if (!model.Solid.Vertices.Exists(static vertex => (vertex.Skin >> 8 & 255) == 1))
                throw new AuthoringException($"The model \"{model.Name}\" has no parts to paint");
            view.Paint(colour);
        }
        o.Add(SizeOf(model));
        var helper = o.Add(new WeaponModelHelper { WeaponMuzzle = At("muzzle"), SleevesThrowPoint = At("shell"), IKLeftHandTarget = At("grip left") });
        helper.WeaponMuzzle?.Object.Add(new WeaponMuzzlePseudoTag());
        GunAction.AddTo(body, model);
        if (GunHold.TiltOf(model.Name) != 0) body.Add(new Blade());

        Transform? At(string marker)
        {
            foreach (var place in model.Markers)
                if (place.Name == marker) return body.Add(marker).At(place.At).Transform;
            return null;
        }
    }

    private static ShownSize SizeOf(Model model)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var corner = 0; corner < 8; corner++)
        {
            var point = new Vector3((corner & 1) > 0 ? model.Low.X : model.High.X, (corner & 2) > 0 ? model.Low.Y : model.High.Y,
                (corner & 4) > 0 ? model.Low.Z : model.High.Z);
            point = Vector3.Transform(point, Maths.Euler(GunHold.TiltOf(model.Name), 0, 0)) - GunHold.GripOf(model.Name);
            (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        }
        return new() { Low = low, High = high };
    }
}

/// <summary>A weapon to strike with. It points ahead while the arm hangs down, so that it does not go through the leg.</summary>
internal sealed class Blade : Behaviour
{
    private const float Outwards = -50;

    private Quaternion held;

    protected override void OnCreate() => held = Transform.LocalRotation;

    protected override void OnLateFrame()
    {
        var hangs = Maths.SmoothStep(0, 1, (-Object.Parent!.Transform.Forward.Y - 0.6f) / 0.3f);
        Transform.LocalRotation = Maths.Euler(0, 0, Outwards * hangs) * held;
    }
}

/// <summary>Weapons, gear and props by name.</summary>
internal static class Models
{
    private static readonly Dictionary<string, Model> all = Weapons.All.Concat(Gear.All).Concat(Props.All)
        .Concat(Keepsakes.All).ToDictionary(model => model.Name);

    public static Model Find(string name) => all.TryGetValue(name, out var model) ? model : throw new AuthoringException($"There is no model \"{name}\"");
}
