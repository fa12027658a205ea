namespace Harness.Soak;

/// <summary>Checks of a soak run in which several machines play together.</summary>
internal static class PartyChecks
{
    private static PartyWatch? watch;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("party", AgreesWithHost),
    ];

    /// <summary>Checks that a guest sees what his host sees.</summary>
    private static void AgreesWithHost(Findings findings)
    {
        if (watch == null) watch = Game.Lasting.Add("PartyWatch").Add<PartyWatch>();
        foreach (var difference in watch.Found) findings.Add($"a guest and his host don't agree on: {difference}");
    }
}
