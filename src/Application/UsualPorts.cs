namespace Application;

/// <summary>Where games of ours find each other unless somebody names another port.</summary>
public static class UsualPorts
{
    /// <summary>Of whoever hosts a run or a match.</summary>
    public const ushort Game = 7777;

    /// <summary>Where hosts are asked what is played there.</summary>
    public const ushort Discovery = 47777;
}
