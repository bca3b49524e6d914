package com.tolvane.helper;

import java.util.ArrayList;
import java.util.List;

/** The steps of one request that are still to come. Each runs once, in a frame, never inside the request. */
final class Schedule {
    private record Step(long due, Runnable action) {}

    private final List<Step> steps = new ArrayList<>();

    /** Steps run by their time; those of one time in the order of adding. */
    void add(long delayMillis, Runnable action) {
        Step step = new Step(Desktop.now() + delayMillis, action);
        int place = steps.size();
        while (place > 0 && steps.get(place - 1).due > step.due) place--;
        steps.add(place, step);
    }

    void clear() {
        steps.clear();
    }

    boolean isBusy() {
        return !steps.isEmpty();
    }

    /** What a step adds, by starting a new request, waits for the next call. */
    void runDue() {
        if (steps.isEmpty()) return;
        long now = Desktop.now();
        for (Step step : List.copyOf(steps)) {
            if (step.due > now || steps.isEmpty() || steps.get(0) != step) return;
            steps.remove(0).action.run();
        }
    }
}
