namespace Harness.Match.Proofs;

/// <summary>Fills the first match of a server, so that real players come into the second.</summary>
internal sealed class Reservation : MatchProof
{
    protected override bool EndsProgram => false;

    protected override IEnumerator<Wait> Prove()
    {
        yield return Until(() => Server.Options.Matches == 2 && Server.Matches.Count() == 2, "two arenas did not load", seconds: 60);
        var creator = Connect(0, "Density");
        yield return Until(() => creator.HasVillage, "reserved creator was not admitted");
        var opponent = Connect(0);
        yield return Until(() => opponent.HasVillage, "reserved opponent was not admitted");
        Log.Info("PVP_RESERVED: first match occupied; packaged clients will exercise the second arena.");
        while (Server.IsOnline) yield return Wait.Frame;
    }

    protected override void Tell(string? failure)
    {
        if (failure is not null) Log.Error($"PVP_DENSITY_FAIL: {failure}");
    }
}
