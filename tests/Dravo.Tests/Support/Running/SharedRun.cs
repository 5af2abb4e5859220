/*
 * Replaces xUnit's way of running an assembly, by the attribute below, so that processes can share
 * the classes among them. Control goes from the executor to the assembly runner, which orders the
 * collections, and on to a collection runner, which asks Claims before it runs a class. Results
 * pass through a FailureTeller on their way out.
 */
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Dravo.Tests.Support.SharedRun", "Dravo.Tests")]

namespace Dravo.Tests.Support;

/// <summary>Put on a class of tests that takes seconds: it begins before the others, so that nobody waits for it in the end.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TakesLongAttribute : Attribute;

/// <summary>
/// Lets several processes run the tests together, as ./test starts them: whoever comes to a class of tests first runs it. A
/// failed test also tells what the log said last.
/// </summary>
public sealed class SharedRun(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);

    /// <summary>
    /// Sorts ascending: 0 comes before 1, so a class with the attribute goes first.
    /// </summary>
    private static int Order(ITypeInfo type) => type.GetCustomAttributes(typeof(TakesLongAttribute)).Any() ? 0 : 1;

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        /// <summary>
        /// The base method returns void, so nobody can await this one. The runner is disposed of
        /// before the teller, which therefore still hears the runner's last messages.
        /// </summary>
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            Whereabouts.Begin();
            using FailureTeller teller = new FailureTeller(results);
            using AssemblyRunner runner = new AssemblyRunner(TestAssembly, cases, DiagnosticMessageSink, teller, options);
            await runner.RunAsync();
        }
    }

    private sealed class AssemblyRunner(ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageSink results, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, cases, diagnostics, results, options)
    {
        protected override async Task AfterTestAssemblyStartingAsync()
        {
            await base.AfterTestAssemblyStartingAsync();
            // Must follow the base call, which reads the assembly's own settings and could put
            // another orderer here.
            TestCollectionOrderer = new LongOnesFirst(TestCases);
        }

        /// <summary>
        /// The sort is stable, so cases of equally ranked classes keep their order. The new
        /// aggregator starts with the errors so far, and what one collection adds doesn't reach the
        /// others.
        /// </summary>
        protected override Task<RunSummary> RunTestCollectionAsync(IMessageBus bus, ITestCollection collection, IEnumerable<IXunitTestCase> cases, CancellationTokenSource stop) =>
            new CollectionRunner(collection, cases.OrderBy(static test => Order(test.TestMethod.TestClass.Class)), DiagnosticMessageSink, bus, TestCaseOrderer, new ExceptionAggregator(Aggregator), stop).RunAsync();
    }

    private sealed class LongOnesFirst(IEnumerable<IXunitTestCase> cases) : ITestCollectionOrderer
    {
        /// <summary>
        /// One long class is enough to bring its whole collection forward.
        /// </summary>
        private readonly HashSet<Guid> _long =
            [.. cases.Select(static test => test.TestMethod.TestClass).Where(static type => Order(type.Class) == 0).Select(static type => type.TestCollection.UniqueID)];

        /// <summary>
        /// True sorts after false, hence descending.
        /// </summary>
        public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
            collections.OrderByDescending(collection => _long.Contains(collection.UniqueID));
    }

    private sealed class CollectionRunner(ITestCollection collection, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageBus bus, ITestCaseOrderer orderer, ExceptionAggregator errors, CancellationTokenSource stop)
        : XunitTestCollectionRunner(collection, cases, diagnostics, bus, orderer, errors, stop)
    {
        protected override async Task<RunSummary> RunTestClassAsync(ITestClass testClass, IReflectionTypeInfo type, IEnumerable<IXunitTestCase> cases)
        {
            // A class that this process doesn't get adds an empty summary, so its tests count
            // nowhere in the totals here.
            if (!Claims.Take(type.Name)) return new RunSummary();
            RunSummary summary = await base.RunTestClassAsync(testClass, type, cases);
            // Reached only when the class has run to its end; until then its file keeps the name
            // ".runs". Of 10 tests with 1 failed and 2 skipped, 7 are noted as passed and 1 as
            // failed.
            Claims.Finish(type.Name, summary.Total - summary.Failed - summary.Skipped, summary.Failed);
            return summary;
        }
    }
}
