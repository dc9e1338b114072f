using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Content;

/// <summary>The two models of a type of person: on his feet and limp. Whoever comes out of the pool is one of a cast.</summary>
internal sealed class NpcModels
{
    private const float HeadSize = 0.15f;

    private readonly Lazy<(SkinView View, float Height)[]>? cast;

    /// <param name="build">The bones of all of them.</param>
    public NpcModels(string name, Build build, Func<IEnumerable<Person>> people) : this(name, build.Bones, build.Height, o =>
        o.Add(new SkinView { Bind = build.Bind, Blob = new(0.62f, 0.70f), FadeTime = 0.6f }), new(() => [.. people().Select(Sample)])) { }

    /// <summary>Somebody who is no human being and yet moves like one.</summary>
    /// <param name="look">Shows something by the bones that are there already.</param>
    public NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look) : this(name, bones, height, look, cast: null) { }

    private NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look, Lazy<(SkinView View, float Height)[]>? cast)
    {
        (Bones, Height, this.cast) = (bones, height, cast);
        Standing = new(name, o =>
        {
            Shape(o, GameLayers.People);
            // Shots tell a head from a body, so the head stands out of what walks.
            o.Add(new CapsuleCollider { Radius = 0.28f, Height = 1.5f, Center = new(0, 0.75f, 0) });
            o.Add(new Hittable());
            o.Add(new CollisionEnterRouter());
            o.Add("Head zone", head =>
            {
                head.At(0, 1.64f, 0.02f).Add(new SphereCollider { Radius = HeadSize });
                head.Add(new Hittable { bodyPartType = BodyPartType.Head });
            });
            if (cast is not null) o.Add(new Attire { Cast = cast });
            Link(o).InitLinks();
        });
        Limp = new($"{name}, limp", o =>
        {
            Shape(o, GameLayers.Ragdolls);
            LimpLimb.AddAll(o, weight: 1.8f);
            Link(o).InitLinks();
        });

        void Shape(SceneObject o, Layer layer)
        {
            o.Layer = layer;
            o.Transform.LocalScale = new(height);
            LimpLimb.AddBones(o, bones);
            look(o);
        }
    }

    public Template Standing { get; }
    public Template Limp { get; }
    public Skeleton Bones { get; }

    /// <summary>1 is 1.8 m.</summary>
    public float Height { get; }

    public bool IsHuman => cast is not null;

    /// <summary>Sews the clothes before anybody has to wait for them.</summary>
    public void Prepare() => _ = cast?.Value;

    internal static ModelHelper Link(SceneObject o)
    {
        o.Find(nameof(HumanBone.RightHand))!.Add("Weapon").At(-0.03f, -0.085f, 0).Turned(90, 0, 0).Add(new WeaponPlaceholderPseudoTag());
        return o.Add(new ModelHelper { ShadowSettings = new(default, new(0.85f, 0.95f, 1), 0.42f, ShadowPrototype.Npc) });
    }

    private static (SkinView, float) Sample(Person person)
    {
        var view = new SkinView { Bind = person.Build.Bind, Look = person.Face, Bend = person.Stoop };
        person.Dress(view);
        return (view, person.Build.Height);
    }

    /// <summary>Makes somebody else of the body each time it is used: the whole cast comes before anybody comes again.</summary>
    private sealed class Attire : Component, IInitable
    {
        internal required Lazy<(SkinView View, float Height)[]> Cast;

        public void Init()
        {
            var (view, height) = Cast.Value[World.Single<Turns>().Next(Cast) % Cast.Value.Length];
            Need<SkinView>().DressLike(view);
            Transform.LocalScale = new(height);
        }

        public void DeInit() { }

        /// <summary>Each cast goes by a count of its own, or those who come by twos and threes would always be the same.</summary>
        private sealed class Turns
        {
            private readonly Dictionary<object, int> counts = [];

            public int Next(object cast) => CollectionsMarshal.GetValueRefOrAddDefault(counts, cast, out _)++;
        }
    }
}
