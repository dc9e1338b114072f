using System.Reflection;

namespace Ostrel.Zelkor.Tests;

/// <summary>
/// Stands for a manager that a test does not want whole: <c>StandIn.Of&lt;ICameraManager&gt;(("GetFollowTarget", _ => car))</c>.
/// All other members do nothing.
/// </summary>
public class StandIn : DispatchProxy
{
    private readonly Dictionary<string, Func<object?[], object?>> answers = [];

    public static T Of<T>(params (string Member, Func<object?[], object?> Answer)[] answers) where T : class
    {
        var made = Create<T, StandIn>();
        foreach (var (member, answer) in answers) ((StandIn)(object)made).answers[member] = answer;
        if (made is IBean bean) Mocks.Add(typeof(T), bean);
        return made;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        if (answers.TryGetValue(method!.Name, out var answer)) return answer(arguments!);
        return method.ReturnType == typeof(void) || !method.ReturnType.IsValueType ? null : Activator.CreateInstance(method.ReturnType);
    }
}
