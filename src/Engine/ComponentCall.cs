namespace Engine;

/// <summary>
/// Makes one kind of call to many components. They may be added and removed while it runs; added ones wait for the next round.
/// </summary>
internal sealed class ComponentCall(string name, Action<Component> call)
{
    private readonly List<Component?> members = [];
    private readonly List<Component> newcomers = [];
    private bool hasGaps;

    public void Add(Component component) => newcomers.Add(component);

    public void Remove(Component component)
    {
        if (newcomers.Remove(component)) return;
        var place = Find(component);
        if (place < 0) return;
        members[place] = null;
        hasGaps = true;
    }

    public void Run()
    {
        Settle();
        for (var i = 0; i < members.Count; i++)
        {
            if (members[i] is not { AwaitsStart: false } component) continue;
            try
            {
                using (Profiler.Component(component, name)) call(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }

    private static int Compare(Component a, Component b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Id.CompareTo(b.Id);

    private void Settle()
    {
        if (hasGaps) members.RemoveAll(static member => member is null);
        hasGaps = false;
        if (newcomers.Count == 0) return;
        members.AddRange(newcomers);
        newcomers.Clear();
        members.Sort(static (a, b) => Compare(a!, b!));
    }

    private int Find(Component component)
    {
        if (hasGaps) return members.IndexOf(component);
        int low = 0, high = members.Count - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var order = Compare(members[middle]!, component);
            if (order == 0) return middle;
            if (order < 0) low = middle + 1;
            else high = middle - 1;
        }
        return -1;
    }
}
