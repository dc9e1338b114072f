namespace Ostrel.Zelkor.Mission;

/// <summary>Shows one message after the other, so that each can be read.</summary>
internal sealed class MessageQueue(CommonGameView view, IPoolManager poolManager)
{
    private const int MessagesMaxQueueLength = 50;

    /// <summary>Nobody reads faster than that many times his usual pace.</summary>
    private const float MaxPace = 2;

    /// <summary>Seconds within which nobody needs to hear again what he is to look for.</summary>
    private const float StillKnown = 15;

    /// <summary>A warning that comes again within so many seconds has not been away.</summary>
    private const float StillWarned = 2;

    private readonly Queue<InGameMessage> messageQueue = new(10);
    private readonly List<InGameMessage> inGameMessages = new(10);
    private float lastMessageShowedTime = float.NegativeInfinity, askedAt = float.NegativeInfinity;
    private string asked = "";

    public void Create(string text, MessageType type, Icon? icon, float iconSize)
    {
        if (messageQueue.Count > MessagesMaxQueueLength || type == MessageType.SitInCar && IsKnown(text, StillKnown) || type == MessageType.Chase && IsKnown(text, StillWarned)) return;
        var message = poolManager.GetFromPool<InGameMessage>(view.inGameMessagePrefab);
        message.Object.IsActive = false;
        message.Object.SetParent(view.inGameMessageParent.Object, keepWorldPose: false);
        message.Transform.LocalScale = Vector3.One;
        message.Setup(text, ColourOf(type), icon, iconSize);
        messageQueue.Enqueue(message);
    }

    /// <summary>Whoever keeps asking for the same is heard once.</summary>
    private bool IsKnown(string text, float seconds)
    {
        var isKnown = text == asked && Time.Now < askedAt + seconds;
        (asked, askedAt) = (text, Time.Now);
        return isKnown;
    }

    public void Update()
    {
        if (!view.inGameMessageStartPosition.Object.IsActiveInHierarchy) return;
        // What has happened a while ago is no news.
        var time = Time.Delta * MathF.Min(1 + messageQueue.Count * view.messageHurry, MaxPace);
        lastMessageShowedTime -= time - Time.Delta;
        if (messageQueue.Count > 0 && Time.Now > lastMessageShowedTime + view.startedShowTime)
        {
            lastMessageShowedTime = Time.Now;
            var next = messageQueue.Dequeue();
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
