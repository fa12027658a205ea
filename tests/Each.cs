using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

/// <summary>Runs a test with each value of an enumeration, also with those that are added later.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EachAttribute<T> : DataAttribute where T : struct, Enum
{
    public override ValueTask<IReadOnlyCollection<ITheoryDataRow>> GetData(MethodInfo testMethod, DisposalTracker disposalTracker) =>
        new([.. Enum.GetValues<T>().Select(static value => new TheoryDataRow<T>(value))]);

    public override bool SupportsDiscoveryEnumeration() => true;
}
