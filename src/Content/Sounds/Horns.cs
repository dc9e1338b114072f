namespace Ostrel.Zelkor.Content;

/// <summary>The horns of vehicles. Heavy vehicles have deep ones.</summary>
internal static class Horns
{
    public static string Of(CarInfo car) => car.Mass switch { < 500 => "Car/Horn/Small", < 2200 => "Car/Horn/Car", _ => "Car/Horn/Big" };
}
