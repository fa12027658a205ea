using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Compiles code before it is needed. Otherwise every method is compiled when it is first called, and a frame in which much happens for
/// the first time, such as the first blow or the first hoard, takes several times as long as it may.
/// </summary>
public static class CodeWarmup
{
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Compiles all methods of an assembly without running any, except generic ones, which depend on the types they are used with. This
    /// takes up to a second, so it belongs on another thread.
    /// </summary>
    public static void Compile(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsInterface || type.ContainsGenericParameters || type.IsAssignableTo(typeof(Delegate))) continue;
            // Methods that carry out an interface, such as the steps of a routine, can't be compiled until they are assigned to it.
            foreach (var contract in type.GetInterfaces()) type.GetInterfaceMap(contract);
            foreach (var method in type.GetMembers(Declared).OfType<MethodBase>())
                if (!method.IsAbstract && !method.IsGenericMethodDefinition) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
