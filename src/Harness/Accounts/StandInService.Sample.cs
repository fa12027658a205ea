namespace Harness.Accounts;

/// <content>Sample players, without whom leaderboards and clans would show little.</content>
public sealed partial class StandInService
{
    /// <summary>Email and password of a sample account that has already played.</summary>
    public const string SampleMail = "zelim@aul.example", SamplePassword = "tower-and-pass";

    private static readonly string[] SampleNames =
        ["Zelim", "Aslan", "Mairbek", "Khava", "Turpal", "Petimat", "Zara", "Ruslan", "Ibragim", "Seda", "<b>Bold</b> <size=300%>One", "Lecha"];

    public void Populate()
    {
        lock (gate)
        {
            foreach (var (place, name) in SampleNames.Index())
            {
                var account = Add(place == 0 ? SampleMail : $"player{place}@aul.example", SamplePassword);
                account.Name = name;
                foreach (var mode in (ReadOnlySpan<string>)["pve", "pvp"])
                {
                    data.Runs.Add(new()
                    {
                        Id = Guid.NewGuid().ToString(), Mode = mode, Player = account.Id,
                        Waves = 8 + place * 37 % 53, Won = place % 3 != 1, IsFinished = true,
                        Ended = DateTimeOffset.UtcNow,
                    });
                    data.Boards.Add(new()
                    {
                        Mode = mode, Player = account.Id, Name = name, Score = 8 + place * 37 % 53, Updated = DateTimeOffset.UtcNow,
                    });
                }
                if (place is > 0 and < 5) Found($"Towers of {name}", account, isClosed: place % 2 == 0);
            }
        }
    }
}
