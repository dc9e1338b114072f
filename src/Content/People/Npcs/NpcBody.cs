using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The two models of a type of person, one on his feet and one limp. Each body that is taken from the pool looks like one person of a cast.
/// </summary>
internal sealed class NpcModels
{
    private const float HeadSize = 0.15f;

    private readonly Lazy<Extra[]>? cast;

    /// <param name="build">The bones that all of them share.</param>
    public NpcModels(string name, Build build, Func<IEnumerable<Person>> people) : this(name, build.Bones, build.Height, o =>
        o.Add(new SkinView { Bind = build.Bind, LimpFace = Stance.Senseless, Blob = new(0.62f, 0.70f), FadeTime = 0.6f }), new(() => [.. people().Select(Sample)])) { }

    /// <summary>A figure that is not human but moves like a person.</summary>
    /// <param name="look">Adds its look to the bones, which are there already.</param>
    public NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look) : this(name, bones, height, look, cast: null) { }

    private NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look, Lazy<Extra[]>? cast)
    {
        (Bones, Height, this.cast) = (bones, height, cast);
        Standing = new(name, o =>
        {
            Shape(o, GameLayers.People);
            // Shots tell heads from bodies, so the head needs a collider of its own above that of the body.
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

    private static Extra Sample(Person person)
    {
        var view = new SkinView { Bind = person.Build.Bind, Look = person.Face, Bend = person.Stoop };
        person.Dress(view);
        return new(person, view);
    }

    private sealed record Extra(Person Person, SkinView View);

    /// <summary>Gives the body another look each time it is used, different from those of the people nearby.</summary>
    private sealed class Attire : Component, IInitable
    {
        private Person? person;

        internal required Lazy<Extra[]> Cast;

        public void Init()
        {
            var extra = World.Single<Crowd>().Next(this);
            person = extra.Person;
            Need<SkinView>().DressLike(extra.View);
            Transform.LocalScale = new(person.Build.Height);
        }

        public void DeInit() => World.Single<Crowd>().Leave(this);

        /// <summary>All who are out in the streets.</summary>
        private sealed class Crowd
        {
            /// <summary>Metres beyond which nobody compares two people.</summary>
            private const float Far = 100;

            private readonly List<Attire> all = [];
            private readonly List<(Person Person, float Nearness)> neighbours = [];
            private readonly Dictionary<object, int> turns = [];

            /// <summary>
            /// The person of the cast who resembles his neighbours least. If several are equally good, each of them
            /// comes once before one comes again.
            /// </summary>
            public Extra Next(Attire body)
            {
                all.RemoveAll(static other => !other.IsAlive);
                neighbours.Clear();
                foreach (var other in all)
                    if (Vector3.Distance(other.Transform.Position, body.Transform.Position) is < Far and var distance) neighbours.Add((other.person!, 1 - distance / Far));
                var cast = body.Cast.Value;
                ref var turn = ref CollectionsMarshal.GetValueRefOrAddDefault(turns, cast, out _);
                var (next, least) = (turn, float.MaxValue);
                for (var i = turn; i < turn + cast.Length && least > 0; i++)
                {
                    var likeness = 0f;
                    foreach (var (person, nearness) in neighbours) likeness += nearness * cast[i % cast.Length].Person.Likeness(person);
                    if (likeness < least) (next, least) = (i, likeness);
                }
                turn = (next + 1) % cast.Length;
                all.Add(body);
                return cast[next % cast.Length];
            }

            public void Leave(Attire body) => all.Remove(body);
        }
    }
}
