using System.Diagnostics;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>
/// Draws a street with 60 people and 40 cars in view, and tells what a frame costs:
/// <c>SDL_VIDEO_DRIVER=offscreen dotnet run -c Release -- street</c>. A name of a view, hours and samples may follow.
/// </summary>
internal static class StreetRun
{
    private const int People = 60, Cars = 40, Rounds = 20;

    public static void Print(string view, float hour, int samples, string? picture)
    {
        using var window = new GameWindow("Street", verticalSync: false);
        var world = new World(new WorldOptions { Seed = 1 }).Equip(window: window);
        var drawing = world.Part<DrawingPart>();
        drawing.Quality = new() { Samples = samples };
        var town = new Town(Plan.Read(Town.PortMarisol));
        var city = world.Scenes.Active.AddCity(town);
        city.Need<SkyView>().Hour = hour;
        Fill(world.Scenes.Active, town, CityView.All.First(one => one.Name.Contains(view)).InStreet(town.Networks));

        List<double> whole = [], ours = [], cores = [];
        long bytes = 0;
        for (var round = -3; round < Rounds; round++)
        {
            var busy = Environment.CpuUsage.TotalTime;
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            world.Frame(1 / 30f);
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
        Console.WriteLine($"{view} at {hour}: {whole[0]:F0} ms at best, {whole[Rounds / 2]:F0} mostly, {cores[0]:F0} to {cores[Rounds / 2]:F0} ms of all cores; of it {ours[Rounds / 2]:F2} ms of C#, {bytes} bytes, {drawing.Cost.Draws} draws, {drawing.Cost.Triangles:N0} triangles");
        world.Close();
    }

    private static void Fill(Scene scene, Town town, CityView view)
    {
        var ahead = Vector3.Normalize((view.Target - view.Eye) with { Y = 0 });
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        scene.Add("Camera").Add(new CameraView { FieldOfView = view.Angle * Maths.ToDegrees }).Transform.Place(view.Eye, Maths.LookRotation(view.Target - view.Eye));
        var random = new Random(5);
        var foot = view.Eye with { Y = 0 };
        for (var i = 0; i < People; i++)
        {
            var person = Casting.Citizen(random);
            var at = foot + ahead * (5 + i * 0.9f) + side * ((i % 2 == 0 ? 1 : -1) * (5.5f + random.NextSingle() * 2));
            var o = scene.Add("Person").At(at.X, at.Y + 0.15f, at.Z).Turned(0, random.Next(360), 0);
            person.Add(o, OnFoot.Controller).Set(OnFoot.Forward, i % 3 * 0.4f);
        }
        for (var i = 0; i < Cars; i++)
        {
            var model = Content.Cars.All[i % Content.Cars.All.Length];
            var at = foot + ahead * (9 + i / 2 * 7) + side * (i % 2 == 0 ? 2.2f : -2.2f);
            scene.Add("Car", o => o.Draw(model)).At(at.X, at.Y, at.Z).Transform.Rotation = Maths.LookRotation(i % 2 == 0 ? ahead : -ahead);
        }
    }
}
