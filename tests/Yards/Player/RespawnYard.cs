/*
 * Checks which place PlayerRespawnContext picks after a series of hits, and whether it calls the
 * player busted. Build sets the places out along one axis, each named after its type and distance,
 * so a test can tell from the name which was chosen. The constructor needs those places and
 * therefore relies on the base class having called Build. Police and Player are proxies that
 * answer the context's questions about who is a policeman and where the player is.
 */
using System.Reflection;

namespace Ostrel.Zelkor.Yards;

/// <summary>A home, two hospitals, a port and a police station around a player who is about to die.</summary>
[Yard("Respawn")]
public sealed class RespawnYard : Yard
{
    private const int Cop = 7, Gangster = 8;

    private readonly PlayerRespawnContext context;

    public RespawnYard()
    {
        var places = Scene.Find<MapPlacesHelper>()!;
        context = new PlayerRespawnContext(DispatchProxy.Create<IPoliceManager, Police>(), DispatchProxy.Create<IPlayerManager, Player>());
        context.Init(places, places.GetMapPlacePoint(PlaceType.Home));
    }

    protected override void Build(Scene scene) => scene.Add("Places", o => o.Add(new MapPlacesHelper
    {
        places = [Place(PlaceType.Home, 1), Place(PlaceType.Hospital, 50), Place(PlaceType.Hospital, 20), Place(PlaceType.Port, 90), Place(PlaceType.Police, 40)],
    }));

    /// <summary>
    /// The hits are pairs of attacker and damage type, oldest first. Without a hit he goes home; a
    /// policeman's hit outweighs water; otherwise water leads to the port and the rest to the
    /// hospital at 20, although the one at 50 is listed first.
    /// </summary>
    [Theory]
    [InlineData("Home")]
    [InlineData("Hospital 20", Gangster, DamageType.Bullet)]
    [InlineData("Port 90", Gangster, DamageType.Water)]
    [InlineData("Police 40", Cop, DamageType.Water)]
    [InlineData("Police 40", Gangster, DamageType.Water, Cop, DamageType.Simple)]
    [InlineData("Hospital 20", Cop, DamageType.Simple, Gangster, DamageType.Fire)]
    public void The_last_hit_decides_where_the_player_comes_back(string place, params object[] hits)
    {
        for (var i = 0; i < hits.Length; i += 2) context.RecordPlayerHit((int)hits[i], (DamageType)hits[i + 1]);
        Assert.StartsWith(place, context.ActualRespawnPoint!.Object.Name);
        Assert.Equal(place.StartsWith("Police", StringComparison.Ordinal), context.IsBusted);
    }

    private static MapPlace Place(PlaceType type, float distance) =>
        new(type, MapIconType.None, World.Current.Scenes.Kept.Add($"{type} {distance}", o => o.At(0, 0, distance)).Transform);

    /// <summary>
    /// Every call is answered by whether its first argument is the policeman's id, so that argument
    /// has to be an int. DispatchProxy derives from this class, which is why it cannot be sealed.
    /// </summary>
    private class Police : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) => (int)arguments![0]! == Cop;
    }

    private class Player : DispatchProxy
    {
        /// <summary>
        /// Puts the player at the origin, so the number in a place's name is its distance from him.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) => Vector3.Zero;
    }
}
