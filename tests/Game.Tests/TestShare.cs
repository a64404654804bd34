using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Game.Tests.TestShare", "Game.Tests")]

namespace Game.Tests;

/// <summary>
/// Divides the tests among several processes: with LIGHT_SHARE=2/8 this is the second of eight, and runs every eighth test.
/// Tests that take equally long have similar names, so the shares are even.
/// </summary>
public sealed class TestShare(IMessageSink log) : XunitTestFramework(log)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName tests) => new Executor(tests, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName tests, ISourceInformationProvider sources, IMessageSink log) : XunitTestFrameworkExecutor(tests, sources, log)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            if (Environment.GetEnvironmentVariable("LIGHT_SHARE")?.Split('/') is [var share, var shares])
            {
                var (first, step) = (int.Parse(share) - 1, int.Parse(shares));
                cases = cases.OrderBy(test => test.DisplayName, StringComparer.Ordinal).ThenBy(test => test.UniqueID, StringComparer.Ordinal).Where((_, i) => i % step == first);
            }
            base.RunTestCases(cases, results, options);
        }
    }
}
