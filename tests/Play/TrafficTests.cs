using System.Diagnostics;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

public sealed class TrafficTests(ITestOutputHelper output) : CityPlay
{
    [Fact]
    public void Look()
    {
        var traffic = (TrafficManager)game.Ask<ITrafficManager>();
        for (var i = 0; i < 12; i++)
        {
            var start = Stopwatch.GetTimestamp();
            game.Run(5);
            output.WriteLine($"{i * 5} s: {traffic.CountMoveCar} driving, {traffic.CountParkingCar} parked; {Stopwatch.GetElapsedTime(start).TotalMilliseconds / 250:F2} ms a frame");
            foreach (var car in traffic.Cars.Where(car => car.HeldUp > 20))
                output.WriteLine($"   {car.Id} {car.Transform.Position:F1} {car.CurrentState} parking {car.Parking} v {car.Velocity:F1} stop {car.StopWaitingTime:F1} held {car.HeldUp:F1} right {car.HasRightOfWay} to {car.NextNode?.Point:F0}");
        }
        var eye = game.World.Scenes.Active.Add("Eye").Add(new CameraView { Order = 50, FieldOfView = 60 });
        var place = player.GetPlayerPosition();
        foreach (var (name, from, to) in new[] { ("a", new Vector3(0, 110, -1), default), ("b", new Vector3(-8, 2, 0), new Vector3(-40, 0, 10)) })
        {
            eye.Transform.Place(place + from, Maths.LookRotation(to - from));
            for (var i = 0; i < 4; i++)
            {
                game.Show($"{name}{i}");
                game.Run(2);
            }
        }
        Assert.Empty(game.Problems);
    }
}
