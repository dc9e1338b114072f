namespace Ostrel.Zelkor.Yards;

/// <summary>The player against one, three and eight of them.</summary>
[Yard("Arena")]
public sealed class ArenaYard : DuelYard
{
    private readonly List<int> enemies = [];

    [Fact]
    public void Enemies_come_and_strike()
    {
        Enter("NPC/DefaultNPC", 1);
        var health = Player.GetPlayerHP();
        RunUntil(() => Player.GetPlayerHP() < health, within: 12);
    }

    private void Enter(string type, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            var id = Place(type, sin * 9, cos * 9, i * 360f / count + 180);
            Ward.StatusOf(id).AttackedByID(Player.GetPlayerID());
            enemies.Add(id);
        }
    }

    protected override void Play()
    {
        if (enemies.Count == 0 && Time.Now > 0.5f) Enter("NPC/DefaultNPC", 3);
    }
}
