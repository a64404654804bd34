using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Game.Tests.TestShare", "Game.Tests")]

namespace Game.Tests;

/// <summary>
/// Divides the tests among several processes that run at once: each test goes to the first process that comes to it.
/// The processes share the folder LIGHT_CLAIMS, which gets an empty file for each test that has been taken.
/// </summary>
public sealed class TestShare(IMessageSink log) : XunitTestFramework(log)
{
    /// <summary>
    /// Classes with tests of half a minute or more. They run first: begun last,
    /// one of them would keep a single process busy while the others are done.
    /// </summary>
    static readonly string[] longest =
        [nameof(ManySittingsTests), nameof(PassingTests), nameof(SampleTests), nameof(WholeStoryTests), nameof(CoveredTests), nameof(AdviceTests)];

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName tests) =>
        new Executor(tests, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName tests, ISourceInformationProvider sources, IMessageSink log) : XunitTestFrameworkExecutor(tests, sources, log)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            if (Environment.GetEnvironmentVariable("LIGHT_CLAIMS") is { } claims)
                cases = cases.OrderByDescending(IsLong).Select(test => new SharedTest(test, claims));
            base.RunTestCases(cases, results, options);
        }

        static bool IsLong(ITestCase test) => longest.Contains(test.TestMethod.TestClass.Class.ToRuntimeType().Name);
    }

#pragma warning disable xUnit3001   // it is never serialised, and so needs no constructor without parameters
    /// <summary>A test that runs only if no other process has taken it.</summary>
    sealed class SharedTest(IXunitTestCase test, string claims) : LongLivedMarshalByRefObject, IXunitTestCase
    {
        public async Task<RunSummary> RunAsync(IMessageSink log, IMessageBus results, object[] arguments, ExceptionAggregator errors, CancellationTokenSource cancel)
        {
            if (!TryClaim()) return new RunSummary();
            return await test.RunAsync(log, results, arguments, errors, cancel);
        }

        bool TryClaim()
        {
            var file = Path.Combine(claims, test.UniqueID);
            try
            {
                new FileStream(file, FileMode.CreateNew).Dispose();
                return true;
            }
            catch (IOException) when (File.Exists(file))
            {
                return false;
            }
        }

        public string DisplayName => test.DisplayName;
        public string SkipReason => test.SkipReason;
        public ISourceInformation SourceInformation { get => test.SourceInformation; set => test.SourceInformation = value; }
        public ITestMethod TestMethod => test.TestMethod;
        public object[] TestMethodArguments => test.TestMethodArguments;
        public Dictionary<string, List<string>> Traits => test.Traits;
        public string UniqueID => test.UniqueID;
        public Exception InitializationException => test.InitializationException;
        public IMethodInfo Method => test.Method;
        public int Timeout => test.Timeout;
        public void Serialize(IXunitSerializationInfo info) => test.Serialize(info);
        public void Deserialize(IXunitSerializationInfo info) => test.Deserialize(info);
    }
}
