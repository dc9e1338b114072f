/*
 * Adds sound components to the buttons and sliders found under a screen, so it has to run after
 * the screen is built, and only once, or they are added twice.
 */
namespace Ostrel.Zelkor.Content;

internal static class Clicks
{
    /// <summary>Gives every button and slider of a menu its sound.</summary>
    public static void AddClicks(this SceneObject screen)
    {
        // Inactive buttons are included, because hidden pages may open later. A button below a
        // Selection counts as a tab.
        foreach (var button in screen.FindAll<Button>(inactive: true))
            button.Object.Add(new ButtonClickSound { sound = button.Object.FindUp<Selection>() is null ? SoundType.ButtonClick : SoundType.MenuTabSelect });
        foreach (var slider in screen.FindAll<Slider>(inactive: true)) slider.Object.Add(new OnSliderValueChangeSound());
    }
}
