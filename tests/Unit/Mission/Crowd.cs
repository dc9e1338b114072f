using System.Globalization;

namespace Ostrel.Zelkor.Tests;

/// <summary>People around a player who stands at the origin, written as "opponent 0 1.5, friend -2 0": metres to his right and ahead. Their ids count from 0.</summary>
internal sealed class Crowd
{
    private readonly List<(string Kind, Vector3 Place)> people = [];

    public Crowd(string around)
    {
        foreach (var one in around.Split(", "))
        {
            var parts = one.Split(' ');
            people.Add((parts[0], new(float.Parse(parts[1], CultureInfo.InvariantCulture), 0, float.Parse(parts[2], CultureInfo.InvariantCulture))));
        }
        Manager = StandIn.Of<IMeleeTargetManager>(
            ("GetTargetsInRange", asked =>
            {
                // The asker hands in its own list to be filled, so what an earlier question left
                // in it must go first.
                var found = (List<int>)asked[2]!;
                found.Clear();
                found.AddRange(Enumerable.Range(0, people.Count).Where(id => people[id].Place.Length() <= (float)asked[1]!));
                return null;
            }),
            ("IsOpponent", asked => Is(asked[0]!, "opponent")),
            ("IsFriend", asked => Is(asked[0]!, "friend")),
            ("GetTargetPosition", asked => people[(int)asked[0]!].Place));
    }

    public IMeleeTargetManager Manager { get; }

    public void Move(int who, Vector3 place) => people[who] = people[who] with { Place = place };

    /// <summary>
    /// A negative id means nobody and gives false; an id past the end throws.
    /// </summary>
    private bool Is(object id, string kind) => (int)id >= 0 && people[(int)id].Kind == kind;
}
