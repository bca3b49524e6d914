package com.tolvane.helper;

import java.io.IOException;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.InvalidPathException;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.ArrayList;
import java.util.List;

/**
 * The test store's list of what was paid for, one product a line in a file beside the saved data. It outlives the
 * process, so that the next start can offer the game every purchase that it may have missed.
 */
final class Ledger {
    private static final String FILE = "purchases.txt";

    private Ledger() {}

    static List<String> read() {
        try {
            Path file = Path.of(Desktop.dataFolder(), FILE);
            if (!Files.exists(file)) return List.of();
            return new String(Files.readAllBytes(file), StandardCharsets.UTF_8).lines().toList();
        } catch (IOException | InvalidPathException failure) {
            Desktop.log("Cannot read " + FILE + ": " + failure);
            return List.of();
        }
    }

    /** False when the ledger could not be written, and stands as before. */
    static boolean setPaid(String product, boolean paid) {
        List<String> products = new ArrayList<>(read());
        if (products.contains(product) == paid) return true;
        if (paid) products.add(product);
        else products.removeIf(product::equals);
        try {
            Path beside = Files.write(Path.of(Desktop.dataFolder(), FILE + ".new"), products);
            Files.move(beside, beside.resolveSibling(FILE), StandardCopyOption.ATOMIC_MOVE);
            return true;
        } catch (IOException | InvalidPathException failure) {
            Desktop.log("Cannot write " + FILE + ": " + failure);
            return false;
        }
    }
}
