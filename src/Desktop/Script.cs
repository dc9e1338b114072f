/*
 * Turns the command-line options into coroutines: OnStart starts one for each key press and
 * picture time, and one each for the quality, the quest and the end if they are given. They run
 * side by side and keep their state in locals, so their order comes from their waits alone. Keys,
 * pictures and the end go by real seconds, while quality and quest wait until the game's objects
 * are ready.
 */
using Ostrel.Zelkor.Mission;

namespace Ostrel.Zelkor.Desktop;

/// <summary>Presses keys, takes pictures, changes the quality and ends the game, as the command line says.</summary>
internal sealed class Script : Behaviour
{
    internal required Options Options;

    protected override void OnStart()
    {
        foreach (var press in Options.Keys) Run(Play(press));
        foreach (var time in Options.At) Run(Photograph(time));
        if (Options.Quality is { } preset) Run(Choose(preset));
        if (Options.Quest is { } quest) Run(Begin(quest));
        // A limit that is infinite or not a number means that no report is wanted; the same goes
        // for Seconds below.
        if (float.IsFinite(Options.Slow)) Object.Add(new SlowFrames { Limit = Options.Slow });
        if (float.IsFinite(Options.Seconds)) Run(End());
    }

    private IEnumerator<Wait> Play(KeyPress press)
    {
        var input = World.Part<Input>();
        yield return Wait.RealSeconds(press.From);
        input.Press(press.Key);
        yield return Wait.RealSeconds(press.To - press.From);
        input.Release(press.Key);
    }

    private IEnumerator<Wait> Begin(string quest)
    {
        QuestManager? quests = null;
        // The ??= keeps the manager once it is found, so later checks ask just for its state.
        yield return Wait.Until(() => (quests ??= World.Scenes.Find<QuestManager>()) is { IsRunning: true }
            && Time.Scale > 0 && World.Scenes.Find<MapPlacesHelper>() is not null);
        yield return Wait.Seconds(0.5f);
        quests!.PlayNow(quest);
    }

    private IEnumerator<Wait> Choose(int preset)
    {
        GlobalContext? context = null;
        yield return Wait.Until(() => (context ??= World.Scenes.Find<GlobalContext>()) is { IsReady: true });
        context!.GetBean<IQualityManager>().SetConfig(preset);
    }

    private IEnumerator<Wait> Photograph(float time)
    {
        yield return Wait.RealSeconds(time);
        var drawing = World.Part<DrawingPart>();
        // A hasty run draws around its pictures: drawing goes on here and off after saving.
        // Warming up can delay the picture beyond its time.
        if (Options.IsHasty)
        {
            drawing.IsOn = true;
            yield return Wait.Frame;
            while (drawing.Renderer is { IsWarm: false }) yield return Wait.Frame;
        }
        yield return Wait.FrameEnd;
        Pictures.Save(World, Options.Shots, $"{time:000.0}");
        drawing.IsOn = !Options.IsHasty;
    }

    private IEnumerator<Wait> End()
    {
        yield return Wait.RealSeconds(Options.Seconds);
        World.Part<App>().Quit();
    }
}
