/*
 * Adds to and scales numbers in place. Current values are read through the prototype chain but
 * written to this tree, so an inherited number serves as the base and the prototype keeps its own.
 * Methods that take another tree use its keys as paths and skip its members that are no numbers;
 * EachNumber walks this tree's members instead. A frozen tree is refused before any value changes.
 */
namespace Dravo.Rules;

/// <summary>Sums over the numeric members of trees: properties of heroes, monsters and buildings. Results are floats.</summary>
public partial class JsonTree
{
    public int AddInt(string path, int val)
    {
        CheckFrozen("");
        // Wraps around on overflow: int.MaxValue plus 1 is stored as int.MinValue.
        int sum = unchecked(GetInt(path) + val);
        SetInt(path, sum);
        return sum;
    }

    /// <returns>The sum, also when 0 was stored because it is negative.</returns>
    public float AddFloat(string path, float val, bool keepPositiveInt = false)
    {
        CheckFrozen("");
        float sum = GetFloat(path) + val;
        // With keepPositiveInt, 5 plus -8 stores 0 and returns -3.
        SetFloat(path, keepPositiveInt ? Math.Max(0, sum) : sum);
        return sum;
    }

    public void AddNumberic(JsonTree? jt, bool keepPositiveInt = false)
    {
        if (jt is null) return;
        CheckFrozen("");
        for (int i = 0; i < jt.Count; i++)
        {
            if (jt._values[i].IsNumber) AddFloat(jt._keys[i], jt._values[i].ToSingle(), keepPositiveInt);
        }
    }

    public void mulNumberic(JsonTree? jt)
    {
        if (jt is null) return;
        CheckFrozen("");
        for (int i = 0; i < jt.Count; i++)
        {
            // 100 times 1.5 stores 150. A member that is missing here reads as 0, so it is created
            // with 0.
            if (jt._values[i].IsNumber) SetFloat(jt._keys[i], GetFloat(jt._keys[i]) * jt._values[i].ToSingle());
        }
    }

    /// <summary>Each member grows by its own value times the other tree's share for it.</summary>
    public void AddByPercent(JsonTree? pers, bool keepPositiveInt = false)
    {
        if (pers is null) return;
        CheckFrozen("");
        for (int i = 0; i < pers.Count; i++)
        {
            string key = pers._keys[i];
            // A value of 200 and a share of 0.1 add 20, giving 220. A missing member counts as 0
            // and so grows by nothing.
            if (pers._values[i].IsNumber) AddFloat(key, pers._values[i].ToSingle() * GetFloat(key), keepPositiveInt);
        }
    }

    public void AddByPercent(float val, bool keepPositiveInt = false) =>
        EachNumber(key => AddFloat(key, GetFloat(key) * val, keepPositiveInt));

    public void EachMulNumber(float val) => EachNumber(key => SetFloat(key, GetFloat(key) * val));

    public void EachAddNumber(float val) => EachNumber(key => AddFloat(key, val));

    private void EachNumber(Action<string> change)
    {
        CheckFrozen("");
        foreach (string key in GetKeysArray())
        {
            // Looked up again for each key, because the changes write to the same tree. Keys that
            // the tree doesn't hold itself are skipped, so inherited numbers stay as they are.
            int i = _keys.IndexOf(key);
            if (i >= 0 && _values[i].IsNumber) change(key);
        }
    }
}
