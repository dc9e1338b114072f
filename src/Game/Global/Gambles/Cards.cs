namespace Ostrel.Zelkor.Global;

public enum Suits { Hearts = 0, Diamonds = 1, Clubs = 2, Spades = 3 }

/// <summary>What is printed on a card: 2 to 10, jack 11, queen 12, king 13, ace 14.</summary>
public readonly record struct CardFace(Suits Suit, int Rank)
{
    public const int Ace = 14;

    /// <summary>What it counts at black jack; an ace may also be 1.</summary>
    public int Points => Rank == Ace ? 11 : Math.Min(Rank, 10);
}

/// <summary>A shuffled deck of fifty-two cards.</summary>
public sealed class Deck
{
    private readonly CardFace[] cards =
        [.. from suit in Enum.GetValues<Suits>() from rank in Enumerable.Range(2, 13) select new CardFace(suit, rank)];

    public int Count => cards.Length;
    public CardFace this[int place] => cards[place];

    public void CardsShuffle(RandomSource random) => random.Shuffle(cards.AsSpan());
}

/// <summary>A place on the table, with or without a card. The card flies in from the shoe and turns over.</summary>
public sealed class Card : Behaviour
{
    private const float FlightSeconds = 0.32f, TurnSeconds = 0.28f;

    /// <summary>Where the cards fly in from, relative to this place.</summary>
    internal Vector2 shoe = new(760, 260);

    private float flown = 1, turned = 1;
    private bool wasFaceUp;

    public CardFace Face { get; private set; }
    public bool IsFaceUp { get; private set; }

    /// <summary>Whether the player wants to keep this card.</summary>
    public bool IsSelected { get; private set; }

    /// <summary>The side that is seen: −1 is the back, 0 the edge, 1 the face.</summary>
    public float Side => Maths.Lerp(wasFaceUp ? 1 : -1, IsFaceUp ? 1 : -1, Maths.SmoothStep(0, 1, turned));

    /// <summary>A new card comes to this place.</summary>
    public void Deal(CardFace face, bool isFaceUp, float delay = 0)
    {
        (Face, IsFaceUp, wasFaceUp, IsSelected) = (face, isFaceUp, false, false);
        (flown, turned) = (-delay / FlightSeconds, isFaceUp ? -(delay + FlightSeconds * 0.7f) / TurnSeconds : 1);
        Need<Element>().Show();
        Place();
    }

    public void Turn(bool isFaceUp)
    {
        if (IsFaceUp == isFaceUp) return;
        (wasFaceUp, IsFaceUp, turned) = (IsFaceUp, isFaceUp, 0);
    }

    /// <summary>Shows what lay there face down.</summary>
    public void Open(CardFace face)
    {
        Face = face;
        Turn(true);
    }

    public void TakeAway()
    {
        IsSelected = false;
        Need<Element>().Show(false);
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Need<Element>().Redraw();
    }

    protected override void OnFrame()
    {
        if (flown >= 1 && turned >= 1) return;
        flown = MathF.Min(1, flown + Time.UnscaledDelta / FlightSeconds);
        turned = MathF.Min(1, turned + Time.UnscaledDelta / TurnSeconds);
        Place();
    }

    private void Place()
    {
        var left = 1 - Maths.Clamp01(flown);
        var way = shoe * (left * left);
        Need<Element>().Nudge(way.X, way.Y).Opacity(flown < 0 ? 0 : 1).Redraw();
    }
}
