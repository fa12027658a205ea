namespace Engine;

/// <summary>
/// Timed behaviour of a component: an iterator that waits between its steps. It ends with its last step, when it is stopped, when its
/// object is switched off or destroyed, or when a step fails; its <c>finally</c> blocks run each time.
/// </summary>
public sealed class Routine
{
    private static readonly List<Routine> Running = [];

    private readonly Component owner;
    private readonly Stack<IEnumerator<Wait>> steps = new();
    private List<Routine>? waiting;
    private Wait wait;
    private double wakes;
    private int restsSince;
    private bool stepping;

    private Routine(Component owner, IEnumerator<Wait> first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended the routine, if any.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>Ends the routine where it waits, together with the nested steps it waits for. Does nothing once it has ended.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        owner.Routines?.Remove(this);
        // A routine that stops itself finishes the step it is in.
        if (!stepping) Close();
    }

    internal static Routine Start(Component owner, IEnumerator<Wait> first)
    {
        Routine routine = new(owner, first);
        if (!owner.Owner.Active)
        {
            Log.Warning($"{owner.GetType().Name} on \"{owner.Name}\" is switched off and starts no routine.");
            routine.IsDone = true;
            first.Dispose();
            return routine;
        }
        (owner.Routines ??= []).Add(routine);
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    /// <summary>Continues all routines that have waited long enough, in the order they were started.</summary>
    internal static void RunDue()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            var routine = Running[i];
            if (routine.IsDone || routine.restsSince >= Clock.Frame) continue;
            var due = routine.wait.Kind switch
            {
                WaitKind.Frame => true,
                WaitKind.Game => Clock.Now >= routine.wakes,
                WaitKind.Real => Clock.RealNow >= routine.wakes,
                _ => false,
            };
            if (!due) continue;
            using (Profiler.Component(routine.owner, "routines")) routine.Step();
        }
        Running.RemoveAll(static routine => routine.IsDone);
    }

    internal static void RunEndOfFrame()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { IsDone: false, wait.Kind: WaitKind.EndOfFrame } routine) routine.Step();
    }

    private void Step()
    {
        stepping = true;
        try
        {
            while (!IsDone)
            {
                var current = steps.Peek();
                if (!current.MoveNext())
                {
                    steps.Pop().Dispose();
                    if (steps.Count > 0) continue;
                    break;
                }
                if (Rests(current.Current)) return;
            }
        }
        catch (Exception error)
        {
            Failure = error;
            Log.Exception(error, owner);
        }
        finally
        {
            stepping = false;
            if (IsDone) Close();
        }
        if (IsDone) return;
        IsDone = true;
        owner.Routines?.Remove(this);
        Close();
    }

    private bool Rests(Wait next)
    {
        wait = next;
        restsSince = Clock.Frame;
        switch (next.Kind)
        {
            case WaitKind.Game:
                wakes = Clock.Now + Math.Max(next.Length, 0);
                return true;
            case WaitKind.Real:
                wakes = Clock.RealNow + Math.Max(next.Length, 0);
                return true;
            case WaitKind.Steps:
                steps.Push((IEnumerator<Wait>)next.Other!);
                return false;
            case WaitKind.Routine:
                var other = (Routine)next.Other!;
                if (other.IsDone) return false;
                (other.waiting ??= []).Add(this);
                return true;
            default:
                return true;
        }
    }

    private void Close()
    {
        while (steps.TryPop(out var step)) Guard.Call(step, static step => step.Dispose());
        if (waiting is not { } others) return;
        waiting = null;
        foreach (var other in others)
            if (!other.IsDone) other.Step();
    }
}
