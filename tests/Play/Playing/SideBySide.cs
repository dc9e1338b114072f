using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Ostrel.Zelkor.Play.SideBySide", "Play")]

namespace Ostrel.Zelkor.Play;

/// <summary>
/// Every case is a game of its own, so all of them are played side by side, and not only those of different classes.
/// Otherwise a class with many cases goes on alone when all others are done.
/// </summary>
public sealed class SideBySide(IMessageSink messages) : XunitTestFramework(messages)
{
    private static readonly SemaphoreSlim seats = new(Environment.ProcessorCount);

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) => new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private static async Task<RunSummary> All(IEnumerable<Task<RunSummary>> runs)
    {
        var sum = new RunSummary();
        foreach (var run in await Task.WhenAll(runs)) sum.Aggregate(run);
        return sum;
    }

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics) : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions)
        {
            using var runner = new AssemblyRunner(TestAssembly, testCases, DiagnosticMessageSink, executionMessageSink, executionOptions);
            await runner.RunAsync();
        }
    }

    private sealed class AssemblyRunner(ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageSink messages, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, cases, diagnostics, messages, options)
    {
        /// <summary>Collections with a name have a reason to stay alone. The footprints of a class are numbered in the order of its cases.</summary>
        protected override Task<RunSummary> RunTestCollectionAsync(IMessageBus bus, ITestCollection collection, IEnumerable<IXunitTestCase> cases, CancellationTokenSource cancel) =>
            collection.CollectionDefinition is not null || Print.IsOn
                ? base.RunTestCollectionAsync(bus, collection, cases, cancel)
                : new CollectionRunner(collection, cases, DiagnosticMessageSink, bus, TestCaseOrderer, new(Aggregator), cancel).RunAsync();
    }

    private sealed class CollectionRunner(ITestCollection collection, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageBus bus, ITestCaseOrderer orderer,
        ExceptionAggregator problems, CancellationTokenSource cancel) : XunitTestCollectionRunner(collection, cases, diagnostics, bus, orderer, problems, cancel)
    {
        protected override Task<RunSummary> RunTestClassAsync(ITestClass one, IReflectionTypeInfo type, IEnumerable<IXunitTestCase> cases) =>
            new ClassRunner(one, type, cases, DiagnosticMessageSink, MessageBus, TestCaseOrderer, new(Aggregator), CancellationTokenSource, CollectionFixtureMappings).RunAsync();
    }

    private sealed class ClassRunner(ITestClass one, IReflectionTypeInfo type, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageBus bus, ITestCaseOrderer orderer,
        ExceptionAggregator problems, CancellationTokenSource cancel, IDictionary<Type, object> fixtures)
        : XunitTestClassRunner(one, type, cases, diagnostics, bus, orderer, problems, cancel, fixtures)
    {
        protected override Task<RunSummary> RunTestMethodsAsync() => All(TestCases.GroupBy(static one => one.TestMethod, TestMethodComparer.Instance).Select(all =>
            new MethodRunner(all.Key, Class, (IReflectionMethodInfo)all.Key.Method, all, DiagnosticMessageSink, MessageBus, new(Aggregator), CancellationTokenSource, CreateTestClassConstructorArguments)
                .RunAsync()).ToArray());
    }

    private sealed class MethodRunner(ITestMethod method, IReflectionTypeInfo type, IReflectionMethodInfo info, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics,
        IMessageBus bus, ExceptionAggregator problems, CancellationTokenSource cancel, Func<object[]> arguments)
        : XunitTestMethodRunner(method, type, info, cases, diagnostics, bus, problems, cancel, [])
    {
        private readonly IMessageSink diagnostics = diagnostics;

        protected override Task<RunSummary> RunTestCasesAsync() => All(TestCases.Select(one => Task.Run(() => RunTestCaseAsync(one))).ToArray());

        /// <summary>Each case writes its own output. The longest don't wait for a seat: begun last, they would go on alone when all others are done.</summary>
        protected override async Task<RunSummary> RunTestCaseAsync(IXunitTestCase testCase)
        {
            var waits = !testCase.Traits.ContainsKey("Begins");
            if (waits) await seats.WaitAsync();
            try { return await testCase.RunAsync(diagnostics, MessageBus, arguments(), new(Aggregator), CancellationTokenSource); }
            finally
            {
                if (waits) seats.Release();
            }
        }
    }
}
