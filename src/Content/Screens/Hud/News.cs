using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Short messages that appear at the top of the screen.</summary>
internal static class News
{
    /// <summary>Times in seconds.</summary>
    public const float
        Life = 3, // how long a message is shown
        Pause = 0.8f; // the time between two messages

    /// <summary>The share of its life in which a message moves down a line.</summary>
    private const float Step = 0.06f;

    public static readonly List<MessagePreset> Presets =
    [
        new(MessageType.Undefined, Colours.Cream), new(MessageType.Remark, Colours.Cream),
        new(MessageType.SitInCar, Colours.Cream), new(MessageType.RadioName, Colours.Cream),
        new(MessageType.Item, Colours.Cream), new(MessageType.Ammo, Colours.Cream), new(MessageType.Weapon, Colours.Cream),
        new(MessageType.Money, Colours.Sun), new(MessageType.QuestItem, Colours.Sun), new(MessageType.Collect, Colours.Sun),
        new(MessageType.Experience, Colours.Sun),
        new(MessageType.Gems, Colours.Sky), new(MessageType.Enegry, Colours.Sky),
        new(MessageType.HealthPack, Colours.Coral), new(MessageType.NegativeMoney, Colours.Coral),
        new(MessageType.QuestFailed, Colours.Coral), new(MessageType.Chase, Colours.Coral),
        new(MessageType.Trouble, Colours.Coral),
    ];

    public static readonly Template Message = new("News", o =>
    {
        var message = new InGameMessage
        {
            animationTime = Life,
            iconScale = 0.65f,
            alphaByTime = Curve.Linear((0, 0), (0.08f, 1), (0.85f, 1), (1, 0)),
            // Each message moves down before the next one appears.
            yOffsetByTime = Curve.Ease((0, -0.25f), (Step, 0), (Pause / Life - Step, 0), (Pause / Life, 1),
                (2 * Pause / Life - Step, 1), (2 * Pause / Life, 2), (3 * Pause / Life - Step, 2), (3 * Pause / Life, 3), (1, 3)),
            yOffsetScale = -76,
        };
        o.Add(new Element());
        o.Need<Element>().Free().Out(out message.messageRoot).With(new Stack()).Add(
            Plate(Row(12, Icon("cash", 30, Colours.Cream).Out(out message.messageIcon),
                Text("", Letters.Label, Colours.Cream).Out(out message.messageText)), Ends.Both)
                .Out(out message.messageBody));
        o.Add(message);
    });

    /// <summary>Short messages fit between the upper corners. A long one that would cover a corner begins below it.</summary>
    internal sealed class BelowCorners : Behaviour
    {
        private const float Gap = 12;

        /// <summary>The usual place of messages, and the place where they appear at the moment.</summary>
        internal required Element Place, Start;
        internal required Element[] Corners;

        protected override void OnLateFrame()
        {
            var ((min, max), half) = (Place.Pixels, 0f);
            foreach (var message in Object.Children)
                if (message.IsActive && message.Need<Element>().Pixels is var body) half = MathF.Max(half, (body.Max.X - body.Min.X) / 2);
            var (unit, middle, down) = (Place.Transform.Scale.X, (min.X + max.X) / 2, 0f);
            foreach (var corner in Corners)
            {
                var (from, to) = corner.Pixels;
                if (half > 0 && corner.Size.Y > 1 && middle + half > from.X && middle - half < to.X) down = MathF.Max(down, max.Y - from.Y + Gap * unit);
            }
            Start.Nudge(0, -down / unit);
        }
    }
}
