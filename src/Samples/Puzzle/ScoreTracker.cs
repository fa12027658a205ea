namespace Samples.Puzzle;

/// <summary>Keeps the score, and the best one ever reached on this device.</summary>
[OnlyOne]
public sealed class ScoreTracker : Component
{
    private const string HighScoreKey = "HighScore";

    private int score;
    private bool isNewRecord;

    /// <summary>Labels for the score and the best score, which the page sets.</summary>
    public Label? ScoreLabel { get; set; }

    public Label? HighScoreLabel { get; set; }

    public static int HighScore => Preferences.GetInt(HighScoreKey);

    public int Score
    {
        get => score;
        set
        {
            score = value;
            if (HighScore < score)
            {
                Preferences.SetInt(HighScoreKey, score);
                isNewRecord = true;
            }
            Show();
        }
    }

    /// <summary>Saves a new record. This is done late, since writing to the disk would make sliding stones stutter.</summary>
    public void SaveRecord()
    {
        if (isNewRecord) Preferences.Save();
        isNewRecord = false;
    }

    protected override void OnStart()
    {
        Game.Quitting += SaveRecord;
        Show();
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= SaveRecord;
        SaveRecord();
    }

    private void Show()
    {
        if (ScoreLabel != null) ScoreLabel.Text = $"{score}";
        if (HighScoreLabel != null) HighScoreLabel.Text = $"{HighScore}";
    }
}
