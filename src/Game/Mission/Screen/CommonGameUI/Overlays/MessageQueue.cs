using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows one message after the other, so that each can be read. A busy player sees one small line at a time, and the less urgent ones later.
/// </summary>
internal sealed partial class MessageQueue(CommonGameView view, IPoolManager poolManager)
{
    private const int MessagesMaxQueueLength = 50;

    /// <summary>Messages pass at most this many times faster than usual, so that they can still be read.</summary>
    private const float MaxPace = 2;

    /// <summary>Seconds in which the player is not told again what he has to look for.</summary>
    private const float StillKnown = 15;

    /// <summary>Seconds. A warning that comes again within this time is not shown anew.</summary>
    private const float StillWarned = 2;

    /// <summary>
    /// Seconds after which nobody wants to read any more which cartridges were picked up, or what was used by itself. Everything else waits for as long as
    /// it takes.
    /// </summary>
    private const float Fresh = 15;

    private const float
        Small = 0.78f, // the size of messages for a busy player
        Grows = 0.6f; // the share of its life in which the sum of a message can still grow

    private readonly List<InGameMessage> messageQueue = new(10);
    private readonly List<InGameMessage> inGameMessages = new(10);
    private float lastMessageShowedTime = float.NegativeInfinity, askedAt = float.NegativeInfinity;
    private string asked = "";

    public void Create(string text, MessageType type, Icon? icon, float iconSize)
    {
        if (messageQueue.Count > MessagesMaxQueueLength || type is MessageType.SitInCar or MessageType.Chase && IsKnown(text, type)) return;
        if (view.IsPlayerBusy && Join(inGameMessages, text, type, icon) || Join(messageQueue, text, type, icon, addsUp: view.IsPlayerBusy)) return;
        var message = poolManager.GetFromPool<InGameMessage>(view.inGameMessagePrefab);
        message.Object.IsActive = false;
        message.Object.SetParent(view.inGameMessageParent.Object, keepWorldPose: false);
        message.Transform.LocalScale = Vector3.One;
        message.Setup(text, ColourOf(type), icon, iconSize);
        (message.Type, message.WrittenAt) = (type, Time.Now);
        messageQueue.Add(message);
    }

    /// <summary>Removes messages of this type, also those that nobody has seen yet.</summary>
    /// <param name="text">If set, removes only those with this text.</param>
    public void TakeBack(MessageType type, string? text)
    {
        for (var i = inGameMessages.Count - 1; i >= 0; i--)
            if (IsMeant(inGameMessages[i])) Drop(i);
        for (var i = messageQueue.Count - 1; i >= 0; i--)
        {
            if (!IsMeant(messageQueue[i])) continue;
            poolManager.ReturnToPool(messageQueue[i]);
            messageQueue.RemoveAt(i);
        }

        bool IsMeant(InGameMessage message) => message.Type == type && (text is null || message.messageText.Value == text);
    }

    private static bool CanWait(MessageType type) => type is MessageType.Experience or MessageType.Collect or MessageType.Ammo;

    private static bool IsStale(InGameMessage message) => message.Type is MessageType.Ammo or MessageType.Item && Time.Now > message.WrittenAt + Fresh;

    /// <summary>Nothing is said twice in a row.</summary>
    /// <param name="addsUp">Whether several gains become one.</param>
    private static bool Join(List<InGameMessage> messages, string text, MessageType type, Icon? icon, bool addsUp = true)
    {
        foreach (var message in messages)
        {
            if (message.Type != type || message.CurrentAnimationProgress > Grows || icon is not null && message.Icon != icon) continue;
            var known = message.messageText.Value;
            if (type is MessageType.Collect && icon is not null)
            {
                // How many pieces he had before the last one is no news.
                message.messageText.Value = text;
                return true;
            }
            if (type is not (MessageType.Money or MessageType.Experience))
            {
                if (known == text) return true;
                continue;
            }
            if (!addsUp) continue;
            var (one, other) = (Amount().Match(known), Amount().Match(text));
            if (!one.Success || !other.Success || one.Groups[3].Value != other.Groups[3].Value) continue;
            var sum = int.Parse(one.Groups[2].ValueSpan, CultureInfo.InvariantCulture) + int.Parse(other.Groups[2].ValueSpan, CultureInfo.InvariantCulture);
            message.messageText.Value = $"{(one.Groups[1].Value == other.Groups[1].Value ? one.Groups[1].Value : "+")}{sum}{one.Groups[3].Value}";
            return true;
        }
        return false;
    }

    /// <summary>The parts of a gain: the words before the amount, the amount, and the words after it.</summary>
    [GeneratedRegex(@"^(.*?)(\d{1,9})(\D*)$")]
    private static partial Regex Amount();

    /// <summary>Whether the player was told just now. He is reminded of a request from time to time, and warned once for each danger.</summary>
    private bool IsKnown(string text, MessageType type)
    {
        var isWarning = type == MessageType.Chase;
        var isKnown = text == asked && Time.Now < askedAt + (isWarning ? StillWarned : StillKnown);
        if (isWarning || !isKnown) (asked, askedAt) = (text, Time.Now);
        return isKnown;
    }

    public void Update()
    {
        if (!view.inGameMessageStartPosition.Object.IsActiveInHierarchy) return;
        for (var i = messageQueue.Count - 1; i >= 0; i--)
        {
            if (!IsStale(messageQueue[i])) continue;
            poolManager.ReturnToPool(messageQueue[i]);
            messageQueue.RemoveAt(i);
        }
        var (oldest, waiting) = (-1, 0);
        for (var i = messageQueue.Count - 1; i >= 0; i--)
            if (!view.IsPlayerBusy || !CanWait(messageQueue[i].Type)) (oldest, waiting) = (i, waiting + 1);
        // If many messages wait, they go by faster, so that none comes too late.
        var time = Time.Delta * MathF.Min(1 + waiting * view.messageHurry, MaxPace);
        lastMessageShowedTime -= time - Time.Delta;
        if (waiting > 0 && Time.Now > lastMessageShowedTime + view.startedShowTime
            && (inGameMessages.Count == 0 || !view.IsPlayerBusy && !inGameMessages[^1].StaysPut))
        {
            lastMessageShowedTime = Time.Now;
            var next = messageQueue[oldest];
            messageQueue.RemoveAt(oldest);
            next.StaysPut = view.IsPlayerBusy || waiting == 1;
            next.Transform.LocalScale = new(view.IsPlayerBusy ? Small : 1);
            next.Object.IsActive = true;
            inGameMessages.Add(next);
        }
        for (var i = inGameMessages.Count - 1; i >= 0; i--)
        {
            // Panels that appear above the messages move the place where these begin.
            inGameMessages[i].messageRoot.Transform.Position = view.inGameMessageStartPosition.Transform.Position;
            inGameMessages[i].UpdateProcess(time);
            if (inGameMessages[i].CurrentLifeTime > view.messageLifeTime) Drop(i);
        }
        if (inGameMessages.Count > view.maxMessageCount) Drop(inGameMessages.Count - 1);
    }

    private void Drop(int index)
    {
        poolManager.ReturnToPool(inGameMessages[index]);
        inGameMessages.RemoveAt(index);
    }

    private Colour ColourOf(MessageType type)
    {
        foreach (var (known, colour) in view.messagePresets)
            if (known == type) return colour;
        return Colour.White;
    }
}
