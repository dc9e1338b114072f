/*
 * Measures the drawing of a filled street, without the game's rules. Print builds the city, lets
 * InLane turn a rough place into a camera view along a lane, and has Fill put camera, people and
 * cars there. It waits until the renderer is warm, then times 20 frames and prints best and middle
 * values. Fill goes by the view alone, so people and cars stand ahead of the camera whichever
 * place is chosen.
 */
using System.Diagnostics;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>
/// Draws a street with 60 people and 40 cars in view, and tells what a frame costs:
/// <c>SDL_VIDEO_DRIVER=offscreen dotnet run -c Release -- street</c>. A place, the hour, the samples and a file for the picture may follow.
/// </summary>
internal static class StreetRun
{
    /// <summary>
    /// Eye and target are rough: InLane moves the eye to a lane and uses the target just to decide
    /// which way to look. The view given to Print must be one of these keys, or the lookup throws.
    /// </summary>
    private static readonly Dictionary<string, (Vector3, Vector3)> places = new()
    {
        ["centre"] = (new(-150, 0, 0), new(-170, 0, 200)),
        ["old town"] = (new(-780, 0, -520), new(-700, 0, -560)),
        ["lofts"] = (new(440, 0, 60), new(436, 0, -90)),
    };

    private const int People = 60, Cars = 40, Rounds = 20;

    public static void Print(string view, float hour, int samples, string? picture)
    {
        using var window = new GameWindow("Street", verticalSync: false);
        var world = new World(new WorldOptions { Seed = 1 }).Equip(window: window);
        var drawing = world.Part<DrawingPart>();
        drawing.Quality = new() { Samples = samples };
        var town = new Town(Plan.Read(Town.PortMarisol));
        var city = world.Scenes.Active.AddCity(town);
        var sky = city.Need<SkyView>();
        sky.Hour = hour;
        Fill(world.Scenes.Active, InLane(town.Networks, places[view]));

        List<double> whole = [], ours = [], cores = [];
        long bytes = 0;
        do world.Frame();
        while (!drawing.Renderer!.IsWarm);
        // The three rounds below zero run in full but are not recorded, so that they can absorb
        // what the first frames cost extra.
        for (var round = -3; round < Rounds; round++)
        {
            var busy = Environment.CpuUsage.TotalTime;
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            // That is 0.8 seconds of the day per frame, so the light moves a little between
            // pictures, as it does in play.
            sky.Hour += 12 / (30 * 60f) / 30; // half a day takes half an hour
            world.Frame(1 / 30f);
            // Overwritten in each round, so the printed number belongs to the last frame. It is
            // read before Finish, which still counts towards both times below.
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            window.Gl.Finish();
            if (round < 0) continue;
            cores.Add((Environment.CpuUsage.TotalTime - busy).TotalMilliseconds);
            whole.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            ours.Add(drawing.Prepare.TotalMilliseconds);
        }
        if (picture is not null) drawing.Renderer!.SavePicture(picture);
        whole.Sort();
        cores.Sort();
        ours.Sort();
        const int half = Rounds / 2;
        Console.Write($"{view} at {hour}: {whole[0]:F0} ms at best, {whole[half]:F0} mostly, {cores[0]:F0} to {cores[half]:F0} ms of all cores; ");
        Console.WriteLine($"of it {ours[half]:F2} ms of C#, {bytes} bytes, {drawing.Cost.Draws} draws, {drawing.Cost.Triangles:N0} triangles");
        world.Close();
    }

    /// <summary>Above the middle of the nearest lane, along the street.</summary>
    private static CityView InLane(Networks networks, (Vector3 Eye, Vector3 Target) place)
    {
        var lane = networks.Lanes[networks.NearestLane(place.Eye, point => point.Flags.HasFlag(LaneFlags.Spawn))];
        var along = new Vector3(lane.Direction.X, 0, lane.Direction.Y);
        // A lane may run against the wanted view. From the centre the target lies at (-20, 0,
        // 200), so a lane running towards -Z gives -200 and is turned round.
        if (Vector3.Dot(along, place.Target - place.Eye) < 0) along = -along;
        var eye = lane.Place + new Vector3(0, 2.4f, 0);
        return new("Street", eye, eye + along * 40 + new Vector3(0, 3.5f, 0), 15);
    }

    private static readonly string[] looks = ["neighbour", "clerk", "manager", "student", "pensioner", "tourist", "old lady", "courier"];

    private static void Fill(Scene scene, CityView view)
    {
        // Made level before normalizing, because the view points slightly upwards and the rows
        // would otherwise climb. The side vector is at right angles to it: (0, 0, 1) ahead gives
        // (1, 0, 0).
        var ahead = Vector3.Normalize((view.Target - view.Eye) with { Y = 0 });
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        var camera = scene.Add("Camera").Add(new CameraView { FieldOfView = view.Angle * Maths.ToDegrees });
        camera.Transform.Place(view.Eye, Maths.LookRotation(view.Target - view.Eye));
        var random = new Random(5);
        var foot = view.Eye with { Y = 0 };
        for (var i = 0; i < People; i++)
        {
            // Looks and numbers follow the index, and the random source has a fixed seed, so the
            // same crowd stands there in each run. People line both sides in turn, 5.5 to 7.5 m
            // from the middle and from 5 to 58 m ahead.
            var person = NpcLooks.OneOf(looks[i % looks.Length], i);
            var at = foot + ahead * (5 + i * 0.9f) + side * ((i % 2 == 0 ? 1 : -1) * (5.5f + random.NextSingle() * 2));
            var o = scene.Add("Person").At(at.X, at.Y + 0.15f, at.Z).Turned(0, random.Next(360), 0);
            person.Add(o, OnFoot.Controller).Set(OnFoot.Forward, i % 3 * 0.4f);
        }
        var cars = Design.All.OfType<CarDesign>().ToArray();
        for (var i = 0; i < Cars; i++)
        {
            // Whole-number division puts cars in pairs, one on either side, 7 m from pair to pair:
            // car 5 is in row 2, 23 m ahead. Even ones face away from the camera, odd ones towards
            // it.
            var at = foot + ahead * (9 + i / 2 * 7) + side * (i % 2 == 0 ? 2.2f : -2.2f);
            scene.Add("Car", o => o.Draw(cars[i % cars.Length].Look)).At(at.X, at.Y, at.Z).Transform.Rotation = Maths.LookRotation(i % 2 == 0 ? ahead : -ahead);
        }
    }
}
