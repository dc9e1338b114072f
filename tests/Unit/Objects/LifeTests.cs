/*
 * Does random things to a forest of scene objects and to a simple model of it, and compares the
 * two after each frame. A Node mirrors one object and a Liver is a behaviour that checks the order
 * of its own callbacks. Do makes one random change in both worlds, and callbacks may call it again
 * through Meddle, so changes also happen in the midst of others. The model is changed before the
 * real object, because the real change may run callbacks that already read the model.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>Objects behave as a simple model of them predicts, whatever is done to them, even from within their callbacks.</summary>
public class LifeTests
{
    private readonly TestWorld test = new();
    private readonly List<Node> nodes = [];
    private readonly List<Liver> livers = [];
    /// <summary>
    /// Replaced by one with the test's seed, so that a failing run can be repeated.
    /// </summary>
    private Random random = new(0);
    private int depth;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(45)]
    public void Whatever_happens_everyone_lives_as_expected(int seed)
    {
        random = new(seed);
        for (var frame = 0; frame < 400; frame++)
        {
            for (var deeds = random.Next(4); deeds > 0; deeds--) Do();
            test.World.Frame();
            Assert.Empty(test.Problems);
            Assert.All(nodes, node => Assert.Equal((!node.IsGone, node.IsActive), (node.Object.IsAlive, node.Object.IsActiveInHierarchy)));
            // IsRunning is what the engine says and Runs what the callbacks told; both have to
            // agree with the model.
            Assert.All(livers, liver => Assert.Equal((liver.ShouldRun, liver.ShouldRun), (liver.IsRunning, liver.Runs)));
            // Gone nodes stay in the list until the frame has been checked, so a deed can still
            // hit a destroyed object. Their livers are kept for the check at the end.
            nodes.RemoveAll(node => node.IsGone);
        }
        // Guards against a run in which too little happened to prove anything.
        Assert.True(livers.Count > 300);
        test.World.Close();
        Assert.Empty(test.Problems);
        // Equality also covers livers that were never created: those must not hear of their
        // destruction either.
        Assert.All(livers, liver => Assert.Equal(liver.WasCreated, liver.WasDestroyed));
    }

    private void Meddle()
    {
        // One callback in ten does something, and at most three deeds nest, which keeps the
        // recursion finite.
        if (depth > 2 || random.Next(10) > 0) return;
        depth++;
        Do();
        depth--;
    }

    private void Do()
    {
        var living = nodes.FindAll(node => node.Object.IsAlive);
        // Below five objects a new tree is planted for certain, otherwise one time in ten while
        // there are fewer than 60.
        if (living.Count < 5 || random.Next(10) == 0 && living.Count < 60)
        {
            test.Add("tree", o => Build(o, null, 0));
            return;
        }
        // Both may be the same node; IsInside counts a node as inside itself, so case 2 then does
        // nothing.
        var (one, other) = (living[random.Next(living.Count)], living[random.Next(living.Count)]);
        var liver = one.Livers.Find(own => !own.IsOff);
        switch (random.Next(8))
        {
            case 0:
                one.End();
                one.Object.Destroy();
                break;
            case 1:
                // The inner assignment comes first, so callbacks see the new IsOn. Were it set
                // afterwards, a nested toggle of the same node would be overwritten.
                one.Object.IsActive = one.IsOn = !one.IsOn;
                break;
            // Hanging a node below its own descendant would close a circle, and IsGone and
            // IsActive would then recurse without end.
            case 2 when !other.IsInside(one):
                one.Parent = other;
                one.Object.SetParent(other.Object, keepWorldPose: random.Next(2) == 0);
                break;
            case 3:
                one.Parent = null;
                one.Object.Parent = null;
                break;
            case 4:
                nodes[random.Next(nodes.Count)].Object.SiblingIndex = random.Next(5); // perhaps a destroyed one's
                break;
            case 5:
                one.Object.Add(Give(one));
                break;
            case 6 when liver is not null:
                liver.IsEnabled = liver.IsOn = !liver.IsOn;
                break;
            case 7 when liver is not null:
                liver.IsOff = true;
                liver.Remove();
                break;
        }
    }

    private void Build(SceneObject o, Node? parent, int level)
    {
        var node = new Node(o) { Parent = parent, IsOn = random.Next(4) > 0 };
        nodes.Add(node);
        o.IsActive = node.IsOn;
        o.Add(Give(node));
        // The top has up to two children, each of those up to one, and the third level none, as
        // Next(1) is 0. A tree has five nodes at most.
        for (var children = random.Next(3 - level); children > 0; children--) o.Add("part", part => Build(part, node, level + 1));
    }

    private Liver Give(Node node)
    {
        var liver = new Liver(this, node);
        node.Livers.Add(liver);
        livers.Add(liver);
        return liver;
    }

    private sealed class Node(SceneObject o)
    {
        private bool hasEnded;

        public SceneObject Object => o;
        public Node? Parent { get; set; }
        public bool IsOn { get; set; }
        public List<Liver> Livers { get; } = [];
        /// <summary>
        /// Only the node that was destroyed itself is marked; those below it find out by asking
        /// upwards.
        /// </summary>
        public bool IsGone => hasEnded || Parent is { IsGone: true };
        public bool IsActive => IsOn && !IsGone && (Parent?.IsActive ?? true);

        public void End() => hasEnded = true;
        public bool IsInside(Node other) => this == other || Parent?.IsInside(other) == true;
    }

    /// <summary>Knows what may follow on what, and now and then does something on each occasion.</summary>
    private sealed class Liver(LifeTests life, Node node) : Behaviour
    {
        private bool wasStarted;

        public bool IsOn { get; set; } = true;
        public bool IsOff { get; set; }
        public bool WasCreated { get; private set; }
        public bool WasDestroyed { get; private set; }
        public bool Runs { get; private set; }
        public bool ShouldRun => IsOn && !IsOff && node.IsActive;

        /// <summary>
        /// Arguments are evaluated from left to right: the condition reads the old state, then the
        /// assignment in the second argument sets the new one. Swapping them would break the checks
        /// in these callbacks.
        /// </summary>
        protected override void OnCreate() => Live(!WasCreated, WasCreated = true);
        protected override void OnEnable() => Live(WasCreated && !WasDestroyed && !Runs, Runs = true);
        protected override void OnStart() => Live(Runs && !wasStarted, wasStarted = true);
        protected override void OnStep() => Live(wasStarted && ShouldRun);
        protected override void OnFrame() => Live(wasStarted && ShouldRun);
        protected override void OnLateFrame() => Live(wasStarted && ShouldRun);
        protected override void OnDisable() => Live(Runs, Runs = false);
        /// <summary>
        /// Runs must be false by now, so a running behaviour has to hear OnDisable before
        /// OnDestroy.
        /// </summary>
        protected override void OnDestroy() => Live(WasCreated && !WasDestroyed && !Runs, WasDestroyed = true);

        private void Live(bool isRight, bool _ = false)
        {
            Assert.True(isRight);
            // Comes last, when the state is up to date, since the deed may lead back into this
            // same liver.
            life.Meddle();
        }
    }
}
