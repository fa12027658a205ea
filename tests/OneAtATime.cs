using Xunit.Sdk;
using Xunit.v3;

// The engine's world is one for the whole process, so its tests take turns; always the same ones, so that what passes once passes everywhere.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: TestCollectionOrderer<ByName>]
[assembly: TestMethodOrderer<ByName>]

internal sealed class ByName : ITestCollectionOrderer, ITestMethodOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections)
        where T : ITestCollection =>
        [.. testCollections.OrderBy(static collection => collection.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> testMethods)
        where T : notnull, ITestMethod =>
        [.. testMethods.OrderBy(static method => method?.MethodName, StringComparer.Ordinal)];
}
