using System.Reflection;

namespace Ostrel.Zelkor.Mission;

/// <summary>Takes the place of a service on the shooting range. It gives the answers that were set, and nothing for all other calls.</summary>
public class RangeService : DispatchProxy
{
    private readonly Dictionary<string, Func<object?[], object?>> answers = [];
    private IBean otherwise = null!;

    /// <summary>Registers the service for the scene that is loaded next.</summary>
    public static void Register<T>(params (string Operation, Func<object?[], object?> Answer)[] answers) where T : class, IBean
    {
        var made = Create<T, RangeService>();
        var service = (RangeService)(object)made;
        service.otherwise = DoNothing.Make(typeof(T));
        foreach (var (operation, answer) in answers) service.answers[operation] = answer;
        Mocks.Add<T>(made);
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments) =>
        answers.TryGetValue(method!.Name, out var answer) ? answer(arguments ?? []) : method.Invoke(otherwise, arguments);
}
