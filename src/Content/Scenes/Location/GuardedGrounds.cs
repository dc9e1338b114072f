/*
 * Turns each "guarded" item of the town plan into a danger area, with the plan's Y negated for
 * world Z and the crime flag set only by "yes".
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.PortMarisol)]
file sealed class GuardedGrounds : IShare
{
    public void AddTo(Scene scene) => scene.Add("Guarded grounds", o => o.Add(new DangerAreaHelper
    {
        Areas =
        [
            .. from ground in TownGrowth.Town.Plan.All("guarded")
            let size = ground.Pair("size")
            select new DangerArea(new(ground.At.X, 15, -ground.At.Y), new(size.X, 40, size.Y),
                Enum.Parse<FractionType>(ground.Text("by"), ignoreCase: true), ground.Text("crime") == "yes"),
        ],
    }));
}
