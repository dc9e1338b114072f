namespace Ostrel.Zelkor.Play;

public sealed class HouseFrontTests : CityPlay
{
    /// <summary>Here and there a house stands across the way. All others he slides along.</summary>
    [Fact]
    public void Whoever_scrapes_along_hotels_keeps_his_speed()
    {
        player.FreezeHp(true);
        var town = TownGrowth.Town;
        var roads = town.Streets.Roads.Where(road => road is { Level: Level.Ground, Kind.HasPavement: true, Length: > 90 } && town.DistrictAt(road.At(road.Length / 2).Place)?.Style == "deco").Take(10);
        Body? car = null;
        List<Vector3> stops = [];
        foreach (var (road, side) in roads.SelectMany(static road => new[] { (road, -1), (road, 1) }))
        {
            var (middle, right) = StreetScenery.Across(road, road.Length * 0.3f);
            var ahead = Maths.Normalise(Compass.Turn(StreetScenery.Across(road, road.Length * 0.3f + 5).Place - middle));
            var place = Compass.Turn(middle + right * side * (road.Kind.Half + road.Kind.Pavement - 1.7f)) + Vector3.UnitY * 0.25f;
            var way = Maths.LookRotation(ahead + Compass.Turn(right * side) * 0.12f);
            car ??= TakeWheel("Vehicle/Car/Pellando", place, way);
            car.Velocity = car.AngularVelocity = default;
            car.Transform.Place(place, way);
            game.Run(1.5f);
            game.ClearGround(place, 60);
            car.Transform.Place(place, way);
            car.Velocity = car.Transform.Forward * 14;
            game.Hold(Keys.W);
            game.Run(2.5f);
            game.LetGo(Keys.W);
            if (car.Velocity.Length() < 7) stops.Add(car.Transform.Position);
        }
        Assert.True(stops.Count <= 2, $"{stops.Count} of 20 fronts stop him: {string.Join(", ", stops)}");
    }
}
