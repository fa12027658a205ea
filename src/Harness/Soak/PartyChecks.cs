namespace Harness.Soak;

/// <summary>What a soak run checks where several machines play together.</summary>
internal static class PartyChecks
{
    private static PartyWatch? watch;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("party", AgreesWithHost),
    ];

    /// <summary>A guest sees what his host sees.</summary>
    private static void AgreesWithHost(Findings findings)
    {
        if (watch == null) watch = Game.Lasting.Add("PartyWatch").Add<PartyWatch>();
        foreach (var difference in watch.Found) findings.Add($"a guest and his host don't agree on: {difference}");
    }
}
