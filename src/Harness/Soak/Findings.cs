namespace Harness.Soak;

/// <summary>Collects the faults that the checks of a soak run find, and logs each one once.</summary>
public sealed class Findings
{
    private readonly Dictionary<string, int> roundsByFault = [];
    private readonly HashSet<string> foundThisRound = [], loggedFaults = [];
    private string currentCheck = "";

    /// <summary>Number of times that all checks were made.</summary>
    public int Rounds { get; private set; }

    /// <summary>Number of different faults.</summary>
    public int Count => loggedFaults.Count;

    /// <summary>Reports a fault.</summary>
    /// <param name="fault">Its text, the same in every round, so without numbers that change.</param>
    /// <param name="rounds">Rounds in a row in which it must be found: more than 1 for what may be so for a moment.</param>
    /// <param name="details">What helps to find the cause, and may change from round to round.</param>
    public void Add(string fault, int rounds = 1, string details = "")
    {
        fault = $"{currentCheck}: {fault}";
        if (!foundThisRound.Add(fault)) return;
        var roundsInRow = roundsByFault[fault] = roundsByFault.GetValueOrDefault(fault) + 1;
        if (roundsInRow >= rounds && loggedFaults.Add(fault)) Log.Error($"[Soak] {fault}{(details.Length > 0 ? $" ({details})" : "")}");
    }

    internal void RunCheck(string name, Action<Findings> run)
    {
        currentCheck = name;
        run(this);
    }

    /// <summary>Forgets faults that this round didn't find again.</summary>
    internal void EndRound()
    {
        Rounds++;
        foreach (var vanished in roundsByFault.Keys.Where(fault => !foundThisRound.Contains(fault)).ToArray()) roundsByFault.Remove(vanished);
        foundThisRound.Clear();
    }
}
