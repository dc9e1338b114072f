namespace Ostrel.Zelkor.Play;

/// <summary>Goes where people can go, on foot or on the board: the mouse turns the view, W walks or rolls.</summary>
internal sealed class Walker(Game game, Hands hands)
{
    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly ICurrentActorProcessor actors = game.Ask<ICurrentActorProcessor>();
    private readonly NavPath path = new();
    private readonly QueryFilter people = new(GameLayers.People);
    private Vector3 goal, before;
    private int corner;
    private float stood, asked, dodging;
    private bool isLeft;

    private bool Rides => actors.GetCurrentActor() is ISkateBoardPlayerActor;

    /// <summary>One frame of the way there. True at the end of it.</summary>
    public bool GoTo(Vector3 place, float within = 0.6f)
    {
        var here = player.GetPlayerPosition();
        if (((place - here) with { Y = 0 }).Length() <= within)
        {
            hands.LetGo();
            return true;
        }
        asked -= Clock.Step;
        if (!path.IsPending && (Vector3.Distance(goal, place) > 1 || asked < 0)) Ask(here, place);
        var next = place;
        if (!path.IsPending)
        {
            // The board takes corners wide.
            var reach = Rides ? 2.5f : 0.4f;
            while (corner < path.Corners.Count && ((path.Corners[corner] - here) with { Y = 0 }).Length() < reach) corner++;
            if (corner < path.Corners.Count) next = path.Corners[corner];
        }
        var off = hands.Turn(next);
        stood = Vector3.Distance(here, before) < 0.02f ? stood + Clock.Step : 0;
        before = here;
        // A kerb or a bench: over it. A car or a wall: along it, once to the left and once to the right.
        if (stood > 0.9f) (stood, dodging, isLeft) = (0, 1.3f, !isLeft);
        dodging -= Clock.Step;
        // He walks round people, on the side where there is room.
        var ahead = Maths.Normalise((next - here) with { Y = 0 });
        var meets = Physics.Sweep(Form.Sphere(here + Vector3.UnitY, 0.5f), ahead, 4, out var somebody, people) && Vector3.Distance(somebody.Root.Transform.Position, place) > 2.5f;
        var isLeftOfHim = meets && Vector3.Dot(somebody.Root.Transform.Position - here, new(ahead.Z, 0, -ahead.X)) > 0;
        // The view turns only so far away from the board, which comes round while he pushes.
        hands.Press(Keys.W, (Rides || MathF.Abs(off) < 50) && dodging < 0);
        hands.Press(Keys.S, false);
        hands.Press(Keys.LeftShift, Vector3.Distance(here, place) > 12 && dodging < 0 && !meets);
        hands.Press(Keys.Space, stood is > 0.4f and < 0.6f);
        hands.Press(Keys.A, dodging > 0 && isLeft || dodging < 0 && isLeftOfHim);
        hands.Press(Keys.D, dodging > 0 && !isLeft || dodging < 0 && meets && !isLeftOfHim);
        return false;
    }

    private void Ask(Vector3 here, Vector3 place)
    {
        // The first corner is where he asked: he has gone on since.
        (goal, corner, asked) = (place, 1, 3);
        Navigation.Nearest(CityScene.Walker, here, 4, out var from);
        Navigation.Nearest(CityScene.Walker, place, 4, out var to);
        Navigation.Find(path, CityScene.Walker, from, to);
    }
}
