using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>One statistic on its screen.</summary>
public sealed class GameStatisticsViewPanel : Behaviour
{
    internal Text title = null!, description = null!, value = null!;
    internal Pictogram icon = null!;

    private GameStatisticsItemInfo info = null!;

    internal void Show(GameStatisticsItemInfo info)
    {
        this.info = info;
        title.Value = info.Title;
        description.Value = info.Description;
        icon.Element.Show(info.Icon is not null);
        if (info.Icon is not null) icon.Icon = info.Icon;
        ShowValue();
    }

    internal void ShowValue()
    {
        value.Value = ValueOf(info);
        // A statistic without any count is shown paler.
        Need<Element>().Opacity((info.MultiValue ? info.Rates.Count > 0 : info.Rate >= 1) ? 1 : 0.5f);
    }

    /// <summary>The count, and its maximum if there is one; for things that are counted per content id, the leading one.</summary>
    internal static string ValueOf(GameStatisticsItemInfo info)
    {
        if (!info.MultiValue)
        {
            var rate = ((long)info.Rate).ToString(CultureInfo.InvariantCulture);
            return info.Total >= 1 ? $"{rate}/{info.Total}" : rate;
        }
        if (info.Rates.Count == 0) return "-";
        var (leader, most) = ("", 0f);
        foreach (var (id, count) in info.Rates)
            if (count > most) (leader, most) = (id, count);
        return info.Descriptions.GetValueOrDefault(leader) is { Length: > 0 } name && name != leader ? name : leader[(leader.LastIndexOf('/') + 1)..];
    }
}
