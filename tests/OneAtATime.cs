using Xunit.Sdk;
using Xunit.v3;

// A process has only one engine world, so its tests run one at a time. Their order is always the same, so tests that pass here pass
// everywhere.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: TestCollectionOrderer<ByName>]
[assembly: TestMethodOrderer<ByName>]
[assembly: TestCaseOrderer<UnorderedTestCaseOrderer>]

internal sealed class ByName : ITestCollectionOrderer, ITestMethodOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections)
        where T : ITestCollection =>
        [.. testCollections.OrderBy(static collection => collection.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> testMethods)
        where T : notnull, ITestMethod =>
        [.. testMethods.OrderBy(static method => method?.MethodName, StringComparer.Ordinal)];
}
