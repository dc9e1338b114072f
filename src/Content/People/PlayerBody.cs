namespace Ostrel.Zelkor.Content;

/// <summary>A body that the player can have: one model that stands and one that is limp, with the same bones.</summary>
public sealed class PlayerBody
{
    /// <summary>The usual body, in the clothes that the player has chosen.</summary>
    public static readonly PlayerBody Hero = new("player", Casting.Hero(), isDressed: false);

    /// <summary>The heroine, who always wears her suit.</summary>
    public static readonly PlayerBody Superhero = new("superhero", Casting.Superhero(), isDressed: true);

    /// <summary>Without friction, so that the player does not get caught on walls while he falls.</summary>
    private static readonly Surface smooth = new() { Friction = 0, FrictionMix = Mix.Minimum };

    private readonly Person person;
    private readonly bool isDressed;

    private PlayerBody(string name, Person person, bool isDressed)
    {
        (this.person, this.isDressed) = (person, isDressed);
        Simple = new($"Standing {name}", o =>
        {
            Shape(o);
            o.Add(new CapsuleCollider { Radius = 0.28f, Height = 1.74f, Center = new(0, 0.87f, 0) });
            o.Add(new Hittable());
            var helper = Link(o);
            helper.hipsOrientedCollider = Along(o.Find(nameof(HumanBone.Hips))!, "Lying", new(0, 0.02f, 0), 1.5f);
            // In flight this is the only collider, so bullets have to count on it, too.
            helper.hipsOrientedCollider.Object.Add(new Hittable());
            helper.swimmingCollider = Along(o, "Swimming", new(0, 1.2f, 0), 1.2f);
            // A collider for shots at a swimmer. The usual one hangs too deep in the water.
            var afloat = o.Add("Afloat").At(0, 0.75f, 0);
            afloat.Layer = GameLayers.Swimmers;
            afloat.Add(new Hittable());
            helper.afloatCollider = afloat.Add(new CapsuleCollider { IsEnabled = false, Radius = 0.28f, Height = 1.5f });
            helper.InitLinks();
        });
        Limp = new($"Limp {name}", o =>
        {
            Shape(o);
            o.Layer = GameLayers.Ragdolls;
            LimpLimb.AddAll(o);
            Link(o).InitLinks();
        });
    }

    public Template Simple { get; }
    public Template Limp { get; }
    public Skeleton Bones => person.Build.Bones;

    internal PlayerModel[] Models => [new(PlayerModelType.Simple, Simple), new(PlayerModelType.Ragdoll, Limp)];

    /// <summary>Adds the same figure without physics, for pictures and menus.</summary>
    public void AddFigure(SceneObject o, Layer layer)
    {
        Shape(o);
        Link(o).InitLinks();
        o.SetLayerOfAll(layer);
    }

    private void Shape(SceneObject o)
    {
        o.Layer = GameLayers.Player;
        o.Transform.LocalScale = new(person.Build.Height);
        var view = o.Add(new SkinView { Bind = person.Build.Bind, Look = person.Face });
        if (isDressed) person.Dress(view);
        LimpLimb.AddBones(o, Bones);
    }

    /// <summary>Adds the places for clothes. Most clothes bend with the body, some are fixed to one bone.</summary>
    private static PlayerModelHelper Link(SceneObject o)
    {
        var hand = o.Find(nameof(HumanBone.RightHand))!;
        hand.Add("Weapon").At(-0.03f, -0.085f, 0).Turned(90, 0, 0).Add(new WeaponPlaceholderPseudoTag());

        var helper = o.Add(new PlayerModelHelper { ShadowSettings = new(default, new(0.85f, 0.95f, 1), 0.42f, ShadowPrototype.Player) });
        foreach (var slot in Enum.GetValues<ClothesSlot>())
            helper.clotheObjectsInfo.Add(new()
            {
                slot = slot,
                // What hangs from the shoulders comes and goes by itself, so it is not joined with the rest. That concerns only children of the body.
                renderer = (slot == ClothesSlot.Cloak ? o.Add("Loose") : o).Add($"Worn {slot}", worn => worn.IsActive = false).Add(new SkinPart()),
                placeHolder = BoneOf(slot) is { } bone ? o.Find(bone.ToString())!.Add($"Place of {slot}").Transform : null,
            });
        ClothesAt(ClothesSlot.SkateBoardFoot).placeHolder = o.Add("Board").Transform;
        o.Add(new Features { Head = ClothesAt(ClothesSlot.Face).renderer! });
        o.Add(new LoadOnBack
        {
            Scarf = ClothesAt(ClothesSlot.Cloak).renderer!,
            Places = [ClothesAt(ClothesSlot.BackPack).placeHolder!.Object, ClothesAt(ClothesSlot.SkateBoardChest).placeHolder!.Object],
        });
        return helper;

        PlayerModelHelper.ClotheObjectsInfo ClothesAt(ClothesSlot slot) => helper.clotheObjectsInfo.Find(info => info.slot == slot)!;
    }

    private static HumanBone? BoneOf(ClothesSlot slot) => slot switch
    {
        ClothesSlot.Hat or ClothesSlot.Glass or ClothesSlot.Mask => HumanBone.Head,
        ClothesSlot.BackPack or ClothesSlot.SkateBoardChest or ClothesSlot.Cloak => HumanBone.UpperChest,
        ClothesSlot.LeftBracelet => HumanBone.LeftLowerArm,
        ClothesSlot.RightBracelet => HumanBone.RightLowerArm,
        ClothesSlot.LeftPalm => HumanBone.LeftHand,
        ClothesSlot.RightPalm => HumanBone.RightHand,
        ClothesSlot.LeftHuckle => HumanBone.LeftLowerLeg,
        ClothesSlot.RightHuckle => HumanBone.RightLowerLeg,
        ClothesSlot.LeftToe => HumanBone.LeftFoot,
        ClothesSlot.RightToe => HumanBone.RightFoot,
        _ => null,
    };

    private static CapsuleCollider Along(SceneObject o, string name, Vector3 at, float length) =>
        o.Add(name).At(at).Add(new CapsuleCollider { IsEnabled = false, Radius = 0.28f, Height = length, Surface = smooth });

    /// <summary>Changes the face together with the head.</summary>
    private sealed class Features : Behaviour
    {
        internal required SkinPart Head;

        private SkinPiece? shown;

        protected override void OnLateFrame()
        {
            if (shown == Head.Piece) return;
            shown = Head.Piece;
            Need<SkinView>().Look = Wardrobe.FaceOf(shown);
        }
    }

    /// <summary>Hides scarf and cloak while the player wears something on the back.</summary>
    private sealed class LoadOnBack : Behaviour
    {
        internal required SkinPart Scarf;
        internal required SceneObject[] Places;

        protected override void OnLateFrame()
        {
            var isFree = true;
            foreach (var place in Places) isFree &= !place.IsActive || place.Children.Count == 0;
            if (Scarf.IsEnabled != isFree) Scarf.IsEnabled = isFree;
        }
    }
}
