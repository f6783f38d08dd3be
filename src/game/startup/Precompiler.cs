using System.Reflection;
using System.Runtime.CompilerServices;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Code is compiled when it first runs, and the first sale runs a hundred new methods in one frame. A spare core does that ahead.
/// </summary>
public static class Precompiler
{
    const BindingFlags All =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static Task? running;

    public static void Start() => running ??= Task.Factory.StartNew(Compile, TaskCreationOptions.LongRunning);

    static void Compile()
    {
        foreach (var type in typeof(App).Assembly.GetTypes().Concat(typeof(Game).Assembly.GetTypes()))
        {
            foreach (var method in type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All)))
            {
                if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
