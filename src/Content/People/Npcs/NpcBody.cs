using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Content;

/// <summary>The two models of a type of person: one stands, one is limp. Each body from the pool gets the look of one person of the cast.</summary>
internal sealed class NpcModels
{
    private const float HeadSize = 0.15f;

    private readonly Lazy<Extra[]>? cast;

    /// <param name="build">The proportions that all people of this type share.</param>
    public NpcModels(string name, Build build, Func<IEnumerable<Person>> people) : this(name, build.Bones, build.Height, o =>
        o.Add(new SkinView { Bind = build.Bind, LimpFace = Stance.Senseless, Blob = new(0.62f, 0.70f), FadeTime = 0.6f }),
        new(() => [.. people().Select(Sample)])) { }

    /// <summary>A figure that is not human but moves like a person.</summary>
    /// <param name="look">Draws the figure. The bones exist by then.</param>
    public NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look) : this(name, bones, height, look, cast: null) { }

    private NpcModels(string name, Skeleton bones, float height, Action<SceneObject> look, Lazy<Extra[]>? cast)
    {
        (Bones, Height, this.cast) = (bones, height, cast);
        Standing = new(name, o =>
        {
            Shape(o, GameLayers.People);
            // The collider of the body ends below the head. The head has its own, because shots at it count more.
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

    /// <summary>The height of the body; 1 stands for 1.8 m.</summary>
    public float Height { get; }

    public bool IsHuman => cast is not null;

    /// <summary>Makes the clothes beforehand, so that nobody has to wait for them.</summary>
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

    /// <summary>Gives the body a new look each time it is used, so that people who are near each other differ.</summary>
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

        /// <summary>The people who are in the city at the moment.</summary>
        private sealed class Crowd
        {
            /// <summary>People who are more metres apart than this may look the same.</summary>
            private const float Far = 100;

            private readonly List<Attire> all = [];
            private readonly List<(Person Person, float Nearness)> neighbours = [];
            private readonly Dictionary<object, int> turns = [];

            /// <summary>The person of the cast who is least like the people nearby. Equally good ones take turns.</summary>
            public Extra Next(Attire body)
            {
                all.RemoveAll(static other => !other.IsAlive);
                neighbours.Clear();
                foreach (var other in all)
                    if (Vector3.Distance(other.Transform.Position, body.Transform.Position) is < Far and var distance)
                        neighbours.Add((other.person!, 1 - distance / Far));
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
