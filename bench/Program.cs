Console.WriteLine("name\tvalue\tunit");
