Console.WriteLine("Tollaven");
