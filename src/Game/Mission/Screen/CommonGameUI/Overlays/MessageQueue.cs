using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows one message after the other, so that each can be read. With his hands full he sees one small line at a time, and hears later what can wait.
/// </summary>
internal sealed partial class MessageQueue(CommonGameView view, IPoolManager poolManager)
{
    private const int MessagesMaxQueueLength = 50;

    /// <summary>How many times his usual pace one can read.</summary>
    private const float MaxPace = 2;

    /// <summary>Seconds within which nobody needs to hear again what he is to look for.</summary>
    private const float StillKnown = 15;

    /// <summary>A warning that comes again within so many seconds has not been away.</summary>
    private const float StillWarned = 2;

    /// <summary>The size of what is read in passing, and the share of its life in which a sum can still grow.</summary>
    private const float Small = 0.78f, Grows = 0.6f;

    private readonly List<InGameMessage> messageQueue = new(10);
    private readonly List<InGameMessage> inGameMessages = new(10);
    private float lastMessageShowedTime = float.NegativeInfinity, askedAt = float.NegativeInfinity;
    private string asked = "";

    public void Create(string text, MessageType type, Icon? icon, float iconSize)
    {
        if (messageQueue.Count > MessagesMaxQueueLength || type == MessageType.SitInCar && IsKnown(text, StillKnown) || type == MessageType.Chase && IsKnown(text, StillWarned)) return;
        if (view.IsPlayerBusy && (Join(inGameMessages, text, type, icon) || Join(messageQueue, text, type, icon))) return;
        var message = poolManager.GetFromPool<InGameMessage>(view.inGameMessagePrefab);
        message.Object.IsActive = false;
        message.Object.SetParent(view.inGameMessageParent.Object, keepWorldPose: false);
        message.Transform.LocalScale = Vector3.One;
        message.Setup(text, ColourOf(type), icon, iconSize);
        message.Type = type;
        messageQueue.Add(message);
    }

    private static bool CanWait(MessageType type) => type is MessageType.Experience or MessageType.Collect or MessageType.Ammo;

    /// <summary>Several gains become one, and nothing is said twice in a row.</summary>
    private static bool Join(List<InGameMessage> messages, string text, MessageType type, Icon? icon)
    {
        foreach (var message in messages)
        {
            if (message.Type != type || message.CurrentAnimationProgress > Grows || icon is not null && message.messageIcon.Icon != icon) continue;
            var known = message.messageText.Value;
            if (type is not (MessageType.Money or MessageType.Experience))
            {
                if (known == text) return true;
                continue;
            }
            var (one, other) = (Amount().Match(known), Amount().Match(text));
            if (!one.Success || !other.Success || one.Groups[3].Value != other.Groups[3].Value) continue;
            var sum = int.Parse(one.Groups[2].ValueSpan, CultureInfo.InvariantCulture) + int.Parse(other.Groups[2].ValueSpan, CultureInfo.InvariantCulture);
            message.messageText.Value = $"{(one.Groups[1].Value == other.Groups[1].Value ? one.Groups[1].Value : "+")}{sum}{one.Groups[3].Value}";
            return true;
        }
        return false;
    }

    /// <summary>What it is for, how much, and of what.</summary>
    [GeneratedRegex(@"^(.*?)(\d{1,9})(\D*)$")]
    private static partial Regex Amount();

    /// <summary>The answer to a repeated question is heard once.</summary>
    private bool IsKnown(string text, float seconds)
    {
        var isKnown = text == asked && Time.Now < askedAt + seconds;
        (asked, askedAt) = (text, Time.Now);
        return isKnown;
    }

    public void Update()
    {
        if (!view.inGameMessageStartPosition.Object.IsActiveInHierarchy) return;
        var (oldest, waiting) = (-1, 0);
        for (var i = messageQueue.Count - 1; i >= 0; i--)
            if (!view.IsPlayerBusy || !CanWait(messageQueue[i].Type)) (oldest, waiting) = (i, waiting + 1);
        // What has happened a while ago is no news.
        var time = Time.Delta * MathF.Min(1 + waiting * view.messageHurry, MaxPace);
        lastMessageShowedTime -= time - Time.Delta;
        if (waiting > 0 && Time.Now > lastMessageShowedTime + view.startedShowTime && (inGameMessages.Count == 0 || !view.IsPlayerBusy && !inGameMessages[^1].StaysPut))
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
            // What comes up above moves the place where they begin.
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
