namespace Ostrel.Zelkor.Content;

/// <summary>The thousands of parked cars. Each is a piece of the scenery, and becomes a real vehicle when the player gets in.</summary>
internal static class StandingCars
{
    /// <summary>One in this many parked vehicles is a motorbike.</summary>
    private const int OneInSoMany = 17;

    private static readonly Piece[] usual = [Piece.Compact, Piece.Saloon, Piece.Van, Piece.Pickup, Piece.Saloon, Piece.Muscle, Piece.Compact, Piece.Cabriolet,
        Piece.Saloon, Piece.Sports, Piece.Compact, Piece.Taxi];

    public static readonly (Piece Piece, Design Design)[] Kinds =
    [
        (Piece.Compact, Find("Vehicle/Car/Brisko")), (Piece.Saloon, Find("Vehicle/Car/Kelvo")), (Piece.Sports, Find("Vehicle/Car/SportCar1")),
        (Piece.Muscle, Find("Vehicle/Car/SportCar2")), (Piece.Pickup, Find("Vehicle/Car/Pickup")), (Piece.Cabriolet, Find("Vehicle/Car/Pellando")),
        (Piece.Taxi, Find("Vehicle/Car/Taxi")), (Piece.Van, Find("Vehicle/Car/Van")), (Piece.Ambulance, Find("Vehicle/Car/Ambulance")),
        (Piece.Police, Find("Vehicle/Car/Police/Police")), (Piece.SportsBike, Find("Vehicle/Moto/Sport")), (Piece.Chopper, Find("Vehicle/Moto/Chopper")),
        (Piece.Bicycle, Find("Vehicle/Moto/Bicycle")),
    ];

    /// <summary>The model that always stands at a place. Ordinary ones are the most frequent.</summary>
    public static Piece At(Vector3 place)
    {
        var draw = (int)MathF.Abs(place.X * 7.3f + place.Z * 3.1f);
        return draw % OneInSoMany == 5 ? draw % 2 == 0 ? Piece.SportsBike : Piece.Chopper : usual[draw % usual.Length];
    }

    public static bool HasTwoWheels(Piece piece) => piece is Piece.SportsBike or Piece.Chopper or Piece.Bicycle;

    /// <summary>Whether copies differ in colour.</summary>
    public static bool IsTinted(Piece piece) => piece is not (Piece.Taxi or Piece.Ambulance or Piece.Police);

    /// <summary>All cars of the finished city that can be driven. Those on scrapyards and in the sea cannot.</summary>
    public static IEnumerable<Car> In(CityData city)
    {
        foreach (var (piece, design) in Kinds)
            for (var i = 0; i < city.Scenery.Pieces[(int)piece].Length; i++)
                if (city.Scenery.PieceAt((int)piece, i) is var one && city.Parked.Contains(one.Position))
                    yield return new Car(city.Scenery, piece, i, one, design.Id, design.Look);
    }

    /// <summary>Lorries, which nobody can drive away.</summary>
    public static IEnumerable<Car> LorriesIn(CityData city)
    {
        for (var i = 0; i < city.Scenery.Pieces[(int)Piece.Lorry].Length; i++)
            yield return new Car(city.Scenery, Piece.Lorry, i, city.Scenery.PieceAt((int)Piece.Lorry, i),
                Lorry.Remains.GetName(), Lorry.Sculpture) { Remains = Lorry.Remains };
    }

    private static Design Find(string id) => Design.All.First(design => design.Id == id);

    /// <summary>A parked car that is a piece of the scenery.</summary>
    public sealed class Car(Scenery scenery, Piece piece, int index, Instance look, string name, Model model) : IStandingCar
    {
        private bool isHidden;

        /// <summary>The collider of the parked car.</summary>
        public Collider? Body { get; set; }

        public CarInfo? Remains { get; init; }
        public string VehicleName => name;
        public Vector3 Position => look.Position;
        public Quaternion Rotation => Maths.Euler(0, look.Yaw * Maths.ToDegrees, 0);

        public VehiclePalette Palette
        {
            get
            {
                if (!IsTinted(piece)) return default;
                var paint = look.Paint;
                return new(new((paint & 0xFF) << 16 | paint & 0xFF00 | paint >> 16 & 0xFF), new(model.Paints[1]));
            }
        }

        public void Show(bool isShown)
        {
            if (isShown != isHidden) return;
            isHidden = !isShown;
            scenery.Show((int)piece, index, isShown);
            if (Body.IsAlive) Body!.IsEnabled = isShown;
        }
    }
}
