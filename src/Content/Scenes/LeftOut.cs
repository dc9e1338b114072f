using System.Reflection;

namespace Ostrel.Zelkor.Content;

/// <summary>Managers and screens that do not exist yet: interfaces of the game without a class. Do-nothing objects answer for them.</summary>
public static class LeftOut
{
    private static readonly Assembly game = typeof(IPlayerManager).Assembly;

    private static readonly Lazy<Type[]> classes = new(static () =>
        [.. game.GetTypes().Concat(typeof(LeftOut).Assembly.GetTypes()).Where(static type => type.IsClass)]);

    internal static readonly Type[] InMission =
    [
        typeof(IAchievementManager),
        typeof(IAdditionalActivityActorManager),
        typeof(IAircraftPlayerActor),
        typeof(IBossManager),
        typeof(IBrawlScoreManager),
        typeof(IDontDieManager),
        typeof(IGoToCarPlayerActor),
        typeof(IHelicopterPlayerActor),
        typeof(IImpactLandingPlayerActor),
        typeof(IMapManager),
        typeof(IMechPlayerActor),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPlayerPhoneManager),
        typeof(IPoliceManager),
        typeof(IPropertyManager),
        typeof(IQuestManager),
        typeof(IRopeFlyActor),
        typeof(IShipPlayerActor),
        typeof(IShopUIController),
        typeof(ISpecialVehicleManager),
        typeof(IStreetIntersectionManager),
        typeof(ITankPlayerActor),
        typeof(IWallClimbPlayerActor),
    ];
    private static readonly Lazy<HashSet<Type>> written = new(static () =>
        [.. classes.Value.Where(static type => !type.IsAbstract).SelectMany(static type => type.GetInterfaces())]);

    public static bool Has(Type type) => type.IsInterface && type.Assembly == game && !written.Value.Contains(type);

    /// <summary>One a line, with who waits for it.</summary>
    public static void Print(TextWriter to)
    {
        var missing =
            from type in classes.Value
            from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            where field.IsDefined(typeof(InjectAttribute)) && Has(field.FieldType)
            group type.Name by field.FieldType.Name into wanted
            orderby wanted.Key
            select $"{wanted.Key}: {string.Join(", ", wanted.Order())}";
        foreach (var line in missing) to.WriteLine(line);
    }
}
