/*
 * Forwards GetModule to the sorter that ModuleManager registers in PostResolved. The sorter is
 * kept through the current World; without one the answer is null, just as for a missing module.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets anyone who knows a manager ask for its modules.</summary>
public static class ModuleExtension
{
    internal static IModuleSorter? ModuleSorter
    {
        get => World.Current.Single<Registered>().Sorter;
        set => World.Current.Single<Registered>().Sorter = value;
    }

    public static T? GetModule<T>(this IModularEntityManager modularEntityManager) where T : class =>
        ModuleSorter?.GetModule<T>(modularEntityManager);

    private sealed class Registered
    {
        public IModuleSorter? Sorter { get; set; }
    }
}
