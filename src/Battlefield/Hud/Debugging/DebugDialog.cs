using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Application.Commands;
using Application.Match.Debugging;
using Application.Queries;
using Engine.Input;

namespace Battlefield.Hud;

/// <summary>
/// Panel for developers in battles that are played alone: it shows the state of the match and changes it through the match's own
/// commands. Left Ctrl, left Shift and D show and hide it, and so does left Ctrl with F9.
/// </summary>
[OnlyOne]
public sealed class DebugDialog : Component
{
    private ICommandBus? commands;
    private IQueryBus? queries;
    private DebugPanel? panel;
    private bool isReading;

    /// <summary>
    /// Returns the page on which the panel opens, and how many units of that page one unit of the panel takes. Set by the code that
    /// adds this component.
    /// </summary>
    public Func<(Box Page, float Scale)> Place { get; set; } = null!;

    private bool IsVisible => panel is { IsShown: true };

    public void BindDebugMatch(ICommandBus debugCommands, IQueryBus debugQueries)
    {
        ArgumentNullException.ThrowIfNull(debugCommands);
        ArgumentNullException.ThrowIfNull(debugQueries);
        (commands, queries) = (debugCommands, debugQueries);
    }

    public void ToggleDialog()
    {
        if (panel is null) panel = Build();
        else panel.Box.Owner.SetActive(!IsVisible);
    }

    protected override void OnUpdate()
    {
        var chord = Input.Held(Key.LeftControl) && Input.Held(Key.LeftShift) && Input.Down(Key.D);
        if (chord || Input.Held(Key.LeftControl) && Input.Down(Key.F9)) ToggleDialog();
        if (IsVisible && !isReading) Read();
    }

    private DebugPanel Build()
    {
        var (page, scale) = Place();
        DebugPanel made = new(page, scale);
        made.Close.Clicked += ToggleDialog;
        made.Add("Add 1K Resources", new(-100, 30), () => AddResources(1000));
        made.Add("Add 10K Resources", new(100, 30), () => AddResources(10000));
        made.Add("Spawn Wave", new(-100, -20), () => Dispatch(new TriggerNextWaveDebugCommand(), "Spawned wave via debug dialog"));
        made.Add("Kill All Enemies", new(100, -20), () => Dispatch(new KillAllEnemiesDebugCommand(), "Killed all enemies via debug dialog"));
        made.Add("Set Wave", new(50, -70), SetWave, new(80, 30));
        made.Add("Next Wave", new(-100, -120), () => Dispatch(new TriggerNextWaveDebugCommand(), "Triggered next wave via debug dialog"));
        made.Add("Heal Village", new(100, -120), () => Dispatch(new HealVillageDebugCommand(), "Village healed via debug dialog"));
        made.Add("Finish Victory", new(-100, -170),
            () => Dispatch(new CompleteMatchVictoryDebugCommand(), "Completed the match with a victory via debug dialog"));
        made.Add("Slow Time", new(100, -170), ToggleTimeScale);
        return made;
    }

    private void AddResources(int amount) =>
        Dispatch(new AddMatchResourcesDebugCommand(amount), $"Added {amount} resources via debug dialog");

    private void SetWave()
    {
        if (int.TryParse(panel!.WaveInput.Text, CultureInfo.InvariantCulture, out var wave))
            Log.Warning($"Attempted to set wave to {wave} via debug dialog, which a match can't do.", this);
        else Log.Error("Invalid wave number entered!", this);
    }

    private void ToggleTimeScale()
    {
        if (!CheckIsBound()) return;
        Clock.Scale = Clock.Scale == 1 ? .1f : 1;
        Log.Info($"Time scale set to {Clock.Scale} via debug dialog", this);
    }

    /// <summary>Returns whether the player is alone in his match. No other match may be changed from here, and the log says so.</summary>
    [MemberNotNullWhen(true, nameof(commands))]
    private bool CheckIsBound()
    {
        if (commands is not null) return true;
        Log.Error("Debug match command scope is not bound.", this);
        return false;
    }

    private async void Dispatch<TCommand>(TCommand command, string done)
        where TCommand : ICommand
    {
        if (!CheckIsBound()) return;
        try
        {
            var result = await commands.DispatchAsync(command);
            if (result.IsSuccess) Log.Info(done, this);
            else Log.Warning(result.Message, this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    private async void Read()
    {
        if (queries is null) return;
        isReading = true;
        try
        {
            var match = await queries.QueryAsync(new GetDebugMatchStateQuery());
            panel!.Present(match.CurrentWave, match.Resources, match.AliveEnemies);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        finally
        {
            isReading = false;
        }
    }
}
