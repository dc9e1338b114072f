using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Tells the player while there is still time that his progress does not reach the disk.</summary>
internal static class Unsaved
{
    private const string Trouble = "Your progress is not being saved. Is the disk full?", Relief = "Your progress is saved again.";

    /// <summary>For menus: there as long as the trouble lasts.</summary>
    public static Element Note()
    {
        var note = Row(12, Icon("warning", 26, Colours.Coral), Text(Trouble, Letters.Small, Colours.Cream)).Show(false);
        return Row(0, note).With(new Sign { Note = note });
    }

    private static bool IsFailing => World.Current.Part<KeyValueStore>().IsFailing;

    private sealed class Sign : Behaviour
    {
        internal required Element Note;

        protected override void OnFrame() => Note.Show(IsFailing);
    }

    /// <summary>For the running game.</summary>
    internal sealed class News : Behaviour, IBean
    {
        [Inject] private ICommonGameUIController commonGameUIController = null!;

        private bool isKnown;

        protected override void OnFrame()
        {
            if (IsFailing == isKnown) return;
            isKnown = !isKnown;
            commonGameUIController.CreateInGameLocalisationMessage(isKnown ? Trouble : Relief, isKnown ? MessageType.Chase : MessageType.Undefined,
                Icons.Find(isKnown ? "warning" : "check"), 65);
        }
    }
}
