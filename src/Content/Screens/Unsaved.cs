using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Warns the player that his progress cannot be saved, and tells him what was lost because of a damaged disk.</summary>
internal static class Unsaved
{
    private const string Trouble = "Your progress is not being saved. Is the disk full?", Relief = "Your progress is saved again.";

    private const string Aged = "Your saves were damaged. Some things are as they were on an earlier day.",
        Gone = "Your saves were damaged. Some things are gone for good.";

    /// <summary>
    /// The warning in menus. It stays as long as the problem does. If there are several problems, it first shows one that the player can solve.
    /// </summary>
    public static Element Note()
    {
        var (trouble, aged, gone) = (Warning(Trouble), Warning(Aged), Warning(Gone));
        return Row(0, trouble, aged, gone).With(new Sign { Trouble = trouble, Aged = aged, Gone = gone });

        static Element Warning(string text) => Row(12, Icon("warning", 26, Colours.Coral), Text(text, Letters.Small, Colours.Cream)).Show(false);
    }

    private static KeyValueStore Store => World.Current.Part<KeyValueStore>();

    private sealed class Sign : Behaviour
    {
        internal required Element Trouble, Aged, Gone;

        protected override void OnFrame()
        {
            var (isFailing, loss) = (Store.IsFailing, Store.Loss);
            Trouble.Show(isFailing);
            Aged.Show(!isFailing && loss == Loss.Days);
            Gone.Show(!isFailing && loss == Loss.Values);
        }
    }

    /// <summary>The warning in the running game.</summary>
    internal sealed class News : Behaviour, IBean
    {
        [Inject] private ICommonGameUIController commonGameUIController = null!;

        private bool isKnown;

        protected override void OnFrame()
        {
            if (Store.IsFailing == isKnown) return;
            isKnown = !isKnown;
            commonGameUIController.CreateInGameLocalisationMessage(isKnown ? Trouble : Relief, isKnown ? MessageType.Trouble : MessageType.Undefined,
                Icons.Find(isKnown ? "warning" : "check"), 65);
        }
    }
}
