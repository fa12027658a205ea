namespace Harness.Soak;

/// <summary>Collects the faults that the checks of a soak run find, and logs each one once.</summary>
public sealed class Findings
{
    private readonly Dictionary<string, int> lasting = [];
    private readonly HashSet<string> now = [], logged = [];
    private string check = "";

    /// <summary>Number of times that all checks were made.</summary>
    public int Rounds { get; private set; }

    /// <summary>Number of different faults.</summary>
    public int Count => logged.Count;

    /// <summary>Reports a fault.</summary>
    /// <param name="fault">Its text, the same in every round, so without numbers that change.</param>
    /// <param name="rounds">Rounds in a row in which it must be found: more than 1 for what may be so for a moment.</param>
    /// <param name="details">What helps to find the cause, and may change from round to round.</param>
    public void Add(string fault, int rounds = 1, string details = "")
    {
        fault = $"{check}: {fault}";
        if (!now.Add(fault)) return;
        var seen = lasting[fault] = lasting.GetValueOrDefault(fault) + 1;
        if (seen >= rounds && logged.Add(fault)) Log.Error($"[Soak] {fault}{(details.Length > 0 ? $" ({details})" : "")}");
    }

    internal void RunCheck(string name, Action<Findings> ask)
    {
        check = name;
        ask(this);
    }

    /// <summary>Forgets faults that this round didn't find again.</summary>
    internal void EndRound()
    {
        Rounds++;
        foreach (var gone in lasting.Keys.Where(fault => !now.Contains(fault)).ToArray()) lasting.Remove(gone);
        now.Clear();
    }
}
