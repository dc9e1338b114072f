/*
 * Lists sound effects and music on seven tabbed pages and plays what is chosen. A click and the
 * queue both end in Play(key), which keeps the latest handle in last, the next take of each effect
 * in takes, and whatever must be stopped by hand in playing. The parameterless Play feeds the
 * queue that PlayAll fills, one key at a time. Silence resets the queue, the handles and the title
 * together.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>
/// Every sound and every piece of music: choose one to hear its next take, or a loop to start and stop it. P plays all of
/// a page one after the other.
/// </summary>
[Yard("Sounds")]
public sealed class SoundsYard : Yard
{
    /// <summary>
    /// The order must match the names of the tabs, since the chosen tab is used as an index here.
    /// An effect whose beginning is missing would be on no page, and one that fits two pages would
    /// be on both; the test below catches either.
    /// </summary>
    private static readonly string[][] pages =
    [
        Of("step.", "cloth.", "hit.", "fall.", "breath.", "voice.", "body."), Of("gun.", "shell.", "impact.", "ricochet", "explosion."), Of("engine.", "gear.", "exhaust.", "tyre.", "door.", "wind.", "crash."),
        Of("horn.", "siren.", "heli.", "plane.", "boat.", "tank.", "mech.", "bicycle.", "board.", "parachute.", "jetpack.", "rope."),
        Of("city.", "bird.", "dog.", "cricket", "bell.", "harbour.", "wheel.", "chest.", "water.", "fire.", "spark", "jump.", "balloon.", "drone."), Of("ui.", "camera.", "phone.", "radio.", "casino."), [.. Score.Names.Order()],
    ];

    private readonly Selection chosen = new();
    private readonly Dictionary<string, int> takes = [];
    /// <summary>
    /// Handles of loops and music by key. A key found here is stopped when it is chosen again.
    /// </summary>
    private readonly Dictionary<string, int> playing = [];
    private readonly Queue<string> queue = new();
    private readonly Text now = new("", Letters.Heading, Colours.Sun);
    private int last = Engine.Sounds.None;
    private float next;

    private Sounds Sounds => World.Part<Sounds>();

    protected override void Build(Scene scene)
    {
        var lists = Array.ConvertAll(pages, page => Scroll(Grid(4, 4, [.. page.Select(Line)])));
        var canvas = new Canvas();
        scene.Add("Canvas", o => o.Add(canvas));
        canvas.Add(Layers(
            Element.New("Ground").Block().On(static (pen, place) => pen.Gradient(place, Colours.Ink, Colours.Raised)),
            Page("Sounds", Tabs(chosen, "People", "Guns", "Cars", "Machines", "City", "Signs", "Music"), Layers(lists),
                Button("Play this page", "P", () => PlayAll(pages[chosen.Chosen])).Width(320), Button("Silence", "S", Silence).Width(220), Element.New("Now", now))));
        // The first page is turned to by hand, since no choice has been made yet that would raise
        // Changed.
        chosen.Changed += Turn;
        Turn(0);

        Element Line(string key) => Choice(IsLoop(key) ? "turn" : "play", key, () => Play(key), letters: Letters.Small);

        void Turn(int page)
        {
            for (var i = 0; i < lists.Length; i++) lists[i].Show(i == page);
        }
    }

    protected override void Play()
    {
        // Waits only while the time is not up and the last sound still plays: a sound of one
        // second is followed at once, a long one is cut short in the queue's count after 8
        // seconds.
        if (queue.Count == 0 || Time.Now < next && Sounds.IsPlaying(last)) return;
        // A loop would not end by itself, so it is stopped before the next key takes over.
        if (IsLoop(now.Value)) Sounds.Stop(last);
        Play(queue.Dequeue());
        next = Time.Now + (IsLoop(now.Value) ? 3 : 8);
    }

    [Fact]
    public void Every_sound_stands_on_a_page_and_plays()
    {
        // Both sides are sorted, so the order of pages is free, but a key that is missing or
        // listed twice fails.
        Assert.Equal(Audio.Effects.Patches.Keys.Concat(Score.Names).Order(), pages.SelectMany(page => page).Order());
        foreach (var page in pages)
            foreach (var key in page)
            {
                Play(key);
                Assert.True(Sounds.IsPlaying(last), key);
                // Choosing a loop a second time stops it, so that loops do not pile up during the
                // test.
                if (IsLoop(key)) Play(key);
            }
        Run(60);
        Silence();
        Assert.False(Sounds.IsPlaying(last));
    }

    private static string[] Of(params string[] beginnings) => [.. Audio.Effects.Patches.Keys.Where(key => beginnings.Any(key.StartsWith))];

    /// <summary>
    /// Music has no patch, so it is no loop here, although Play keeps its handle as it does for
    /// loops.
    /// </summary>
    private static bool IsLoop(string key) => Audio.Effects.Patches.TryGetValue(key, out var patch) && patch.LoopSeconds > 0;

    private void PlayAll(string[] keys)
    {
        Silence();
        foreach (var key in keys) queue.Enqueue(key);
    }

    private void Silence()
    {
        queue.Clear();
        Sounds.StopAll();
        playing.Clear();
        now.Value = "";
    }

    private void Play(string key)
    {
        now.Value = key;
        if (playing.Remove(key, out var id))
        {
            Sounds.Stop(id);
            return;
        }
        if (!Audio.Effects.Patches.TryGetValue(key, out var patch))
        {
            // Silence also empties the title, so it has to be set again afterwards.
            Silence();
            now.Value = key;
            last = playing[key] = Sounds.Play(Audio.Music(key), new() { Volume = 0.4f });
            return;
        }
        var take = takes.GetValueOrDefault(key);
        // Takes go round: with three of them, successive calls play 0, 1, 2 and 0 again. A patch
        // needs at least one take, or the remainder would divide by zero.
        takes[key] = (take + 1) % patch.Takes;
        last = Sounds.Play(Audio.Effect(key, take), new() { Loops = patch.LoopSeconds > 0 });
        if (patch.LoopSeconds > 0) playing[key] = last;
    }
}
