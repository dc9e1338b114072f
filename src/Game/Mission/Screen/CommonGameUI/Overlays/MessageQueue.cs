namespace Ostrel.Zelkor.Mission;

/// <summary>Shows one message after the other, in the order in which they were written.</summary>
internal sealed class MessageQueue(CommonGameView view, IPoolManager poolManager)
{
    private const int MessagesMaxQueueLength = 50;

    private readonly List<InGameMessage> messageQueue = new(10);
    private readonly List<InGameMessage> inGameMessages = new(10);
    private float lastMessageShowedTime = float.NegativeInfinity;

    public void Create(string text, MessageType type, Icon? icon, float iconSize)
    {
        if (messageQueue.Count > MessagesMaxQueueLength || type is MessageType.SitInCar or MessageType.Chase && IsThere(text)) return;
        var message = poolManager.GetFromPool<InGameMessage>(view.inGameMessagePrefab);
        message.Object.IsActive = false;
        message.Object.SetParent(view.inGameMessageParent.Object, keepWorldPose: false);
        message.Transform.LocalScale = Vector3.One;
        message.Setup(text, ColourOf(type), icon, iconSize);
        message.Type = type;
        messageQueue.Add(message);
    }

    /// <summary>Removes messages of this type, also those that nobody has seen yet.</summary>
    public void TakeBack(MessageType type)
    {
        for (var i = inGameMessages.Count - 1; i >= 0; i--)
            if (inGameMessages[i].Type == type) Drop(inGameMessages, i);
        for (var i = messageQueue.Count - 1; i >= 0; i--)
            if (messageQueue[i].Type == type) Drop(messageQueue, i);
    }

    public void Update()
    {
        if (!view.inGameMessageStartPosition.Object.IsActiveInHierarchy) return;
        if (messageQueue.Count > 0 && Time.Now > lastMessageShowedTime + view.startedShowTime)
        {
            lastMessageShowedTime = Time.Now;
            var next = messageQueue[0];
            messageQueue.RemoveAt(0);
            next.Object.IsActive = true;
            inGameMessages.Add(next);
        }
        for (var i = inGameMessages.Count - 1; i >= 0; i--)
        {
            // Panels that appear above the messages move the place where these begin.
            inGameMessages[i].messageRoot.Transform.Position = view.inGameMessageStartPosition.Transform.Position;
            inGameMessages[i].UpdateProcess(Time.Delta);
            if (inGameMessages[i].CurrentLifeTime > view.messageLifeTime) Drop(inGameMessages, i);
        }
        if (inGameMessages.Count > view.maxMessageCount) Drop(inGameMessages, inGameMessages.Count - 1);
    }

    /// <summary>Whether this stands on the screen, or will in a moment. A request and a warning are repeated only after that.</summary>
    private bool IsThere(string text) =>
        inGameMessages.Exists(message => message.messageText.Value == text) || messageQueue.Exists(message => message.messageText.Value == text);

    private void Drop(List<InGameMessage> messages, int index)
    {
        poolManager.ReturnToPool(messages[index]);
        messages.RemoveAt(index);
    }

    private Colour ColourOf(MessageType type)
    {
        foreach (var (known, colour) in view.messagePresets)
            if (known == type) return colour;
        return Colour.White;
    }
}
