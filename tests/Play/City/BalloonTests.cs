/*
 * Ties balloons to a policeman and a car and checks by their heights that they rise, stay within
 * bounds and come down after a pop. Tie goes straight to the attacher of the given id, while
 * binding and unbinding the leash use the player's own input. Time has to pass between tying and
 * measuring, since the load needs seconds to reach its height.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Everything in the city can hang from a balloon, and be led away by it.</summary>
public sealed class BalloonTests : PowerPlay
{
    [Fact]
    public void A_balloon_carries_off_whatever_it_is_tied_to_until_it_pops()
    {
        var (policeman, car) = (Person(-5, 12, "NPC/Police1Weak"), Car(3, 14));
        game.Run(0.5f);
        Show("before");
        Tie(policeman, new(0, 1.2f, 0));
        Tie(car, new(0.6f, 1.4f, 0));
        game.Run(1);
        Show("lifted");
        game.Run(11);
        Show("floating");
        Assert.InRange(PlaceOf(policeman).Y, 4, 14);
        Assert.InRange(PlaceOf(car).Y, 6, 16);

        // He ties the car to himself and walks off with it.
        for (var tries = 0; tries < 20 && camera.GetCameraFocus(-1).HittedId != car; tries++) Aim(PlaceOf(car) + Vector3.UnitY * 0.6f);
        Tap(InputType.AerostatBind);
        Show("tied");
        // The goal is 40 m away but he stops after 20, so he walks at full stride until the end.
        Go(Field + new Vector3(-40, 0, 0), () => At.X < Field.X - 20, within: 12, "Walking off with it");
        game.Run(5);
        Face(Field + new Vector3(-60, 0, 8));
        Show("led away");
        // The car floats above him, so the distance is measured on the ground alone.
        Assert.InRange(Vector3.Distance(PlaceOf(car) with { Y = 0 }, At with { Y = 0 }), 0, 10);
        // The leash is undone before the balloon bursts, so the car falls free of him.
        Tap(InputType.AerostatUnbind);
        game.Ask<IAerostatManager>().ForceBlow(car);
        game.Run(0.14f);
        Show("pop");
        game.Until(() => PlaceOf(car).Y < 2, within: 4, "Falling down");
        game.Run(1);
        Show("fallen");
        Assert.Empty(game.Problems);
    }

    /// <summary>The second shot bursts the first balloon, and the car hangs on the second one at once.</summary>
    [Fact]
    public void A_second_balloon_carries_as_gently_as_the_first()
    {
        var car = Car(3, 14);
        game.Run(0.5f);
        Tie(car, new(0.6f, 1.4f, 0));
        game.Run(0.3f);
        game.Ask<IAerostatManager>().ForceBlow(car);
        // No frame runs between the burst and the new balloon, so the car has no time to fall.
        Tie(car, new(0.6f, 1.4f, 0));
        game.Run(12);
        // Low starts at the largest number and high at zero, so the first sample sets both. The 60
        // samples cover 6 s; the car must stay above 4 m and move by less than 8 m, which a
        // balloon pulling too hard would break.
        var (low, high) = (float.MaxValue, 0f);
        for (var i = 0; i < 60; i++)
        {
            game.Run(0.1f);
            (low, high) = (MathF.Min(low, PlaceOf(car).Y), MathF.Max(high, PlaceOf(car).Y));
        }
        Assert.True(low > 4 && high - low < 8, $"{low:0.0} to {high:0.0} m");
    }

    /// <summary>
    /// The knot is placed sideways from the target but upwards from the ground of the field. For
    /// the car, (0.6, 1.4, 0) means 0.6 m beside its position and 1.4 m above the field, however
    /// high it hangs.
    /// </summary>
    private void Tie(int id, Vector3 at) => dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, PlaceOf(id) with { Y = Field.Y } + at);
}
