/*
 * Asks the injected managers in array order and returns the first that implements T and owns the
 * id.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class UniversalDialer : Behaviour, IUniversalDialer
{
    private static readonly DialerNullWrapper dialable = new();

    [Inject] private IDialableManager[] managerList = null!;

    public T Dial<T>(int checkId, bool checkChildId = false) where T : class
    {
        foreach (var manager in managerList)
            if (manager is T owner && (manager.IsContainsParentId(checkId) || checkChildId && manager.IsContainsChildId(checkId)))
                return owner;
        // A T that DialerNullWrapper does not implement throws here, but only when no manager
        // matched.
        return dialable as T ?? throw new ArgumentException($"{typeof(T).Name} is nothing that entities can be dialled for.");
    }
}
