/*
 * Builds, once at the start, the tables by which requests, pages and due work find their methods.
 * The constructor creates one instance of each concrete module in the assembly, then reads its
 * table requests and the attributes on its methods, and binds each marked method to that instance
 * as a delegate. Afterwards the Find methods only look up; a path or kind that is unknown to them
 * gives null or is missing from the table.
 */
using System.Reflection;
using Dravo.Server.Http;

namespace Dravo.Server.Endpoints;

/// <summary>Finds all modules and the methods that answer requests. A path that two methods claim stops the start.</summary>
internal sealed class EndpointTable
{
    private readonly Dictionary<string, Action<PlayerCall>> _playerEndpoints = [];
    private readonly Dictionary<string, Func<OpenCall, Task>> _openEndpoints = [];
    private readonly Dictionary<string, EndpointAttribute> _fights = [];

    private readonly Dictionary<string, Func<PageCall, Task<string>>> _pages = [];

    public EndpointTable(GameWorld world)
    {
        // Sorting is stable, so modules of equal Order stay in the ordinal order of their names,
        // and the sequence is the same at each start.
        Modules = typeof(EndpointTable).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Module)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => Start(type, world))
            .OrderBy(module => module.Order)
            .ToList();
        foreach (Module module in Modules) Add(module);
    }

    public IReadOnlyList<Module> Modules { get; }

    /// <summary>What carries out due work, by its kind.</summary>
    public Dictionary<string, Action<WorldCall, JsonTree>> Due { get; } = [];

    /// <summary>What roles in the world may ask for.</summary>
    public IEnumerable<string> PlayerPaths => _playerEndpoints.Keys;

    /// <summary>What anybody may ask for.</summary>
    public IEnumerable<string> OpenPaths => _openEndpoints.Keys;

    /// <summary>
    /// Looks up the path as given: "/account/link" finds nothing, because the key is
    /// "account/link". Normalize has to come first.
    /// </summary>
    public Action<PlayerCall>? FindPlayerEndpoint(string path) => _playerEndpoints.GetValueOrDefault(path);

    /// <summary>What a request has to do with the player's fight; null for most.</summary>
    public EndpointAttribute? FindFight(string path) => _fights.GetValueOrDefault(path);

    public Func<OpenCall, Task>? FindOpenEndpoint(string path) => _openEndpoints.GetValueOrDefault(path);

    public Func<PageCall, Task<string>>? FindPage(string path) => _pages.GetValueOrDefault(path);

    /// <summary>Clients write the same path with and without a slash in front.</summary>
    public static string Normalize(string path) => path.Trim('/');

    private static Module Start(Type type, GameWorld world)
    {
        Module module = (Module)Activator.CreateInstance(type)!;
        // World can only be set at initialization, which reflection gets round. It is still null
        // while a module's constructor runs.
        typeof(Module).GetProperty(nameof(Module.World))!.SetValue(module, world);
        return module;
    }

    private void Add(Module module)
    {
        foreach ((string path, Action<PlayerCall> answer) in module.TableRequests) Claim(_playerEndpoints, Normalize(path), answer, module.GetType().Name);
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (MethodInfo method in module.GetType().GetMethods(All))
        {
            // A static method must be bound without a target, or the module would be taken for its
            // first argument.
            Module? self = method.IsStatic ? null : module;
            foreach (EndpointAttribute endpoint in method.GetCustomAttributes<EndpointAttribute>())
            {
                Add(Normalize(endpoint.Path), method, self);
                if (endpoint.BeginsFight || endpoint.EndsFight) _fights.Add(Normalize(endpoint.Path), endpoint);
            }
            foreach (PageAttribute page in method.GetCustomAttributes<PageAttribute>())
                _pages.Add(page.Path, method.CreateDelegate<Func<PageCall, Task<string>>>(self));
            // A second method for the same kind makes Add throw, which stops the start.
            if (method.GetCustomAttribute<DueAttribute>() is { } due)
                Due.Add(due.Kind, method.CreateDelegate<Action<WorldCall, JsonTree>>(self));
        }
    }

    private void Add(string path, MethodInfo method, Module? self)
    {
        string name = $"{method.DeclaringType!.Name}.{method.Name}";
        // Whatever doesn't take exactly one PlayerCall must fit an OpenCall that returns a Task;
        // otherwise CreateDelegate throws at the start.
        if (method.GetParameters() is [{ ParameterType: var parameter }] && parameter == typeof(PlayerCall))
            Claim(_playerEndpoints, path, method.CreateDelegate<Action<PlayerCall>>(self), name);
        else
            Claim(_openEndpoints, path, method.CreateDelegate<Func<OpenCall, Task>>(self), name);
    }

    private void Claim<T>(Dictionary<string, T> endpoints, string path, T answer, string name)
    {
        // Both tables are checked, whichever the path is meant for, so that no path is open and
        // bound to a session at once.
        if (_playerEndpoints.ContainsKey(path) || _openEndpoints.ContainsKey(path))
            throw new InvalidOperationException($"two methods answer '{path}'; one is {name}");
        endpoints.Add(path, answer);
    }
}
