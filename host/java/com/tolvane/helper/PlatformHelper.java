package com.tolvane.helper;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.InvalidPathException;
import java.nio.file.Path;
import java.nio.file.StandardOpenOption;
import java.util.List;

/**
 * The platform as the game sees it on a desktop: advertisements that are a plain panel, a test store in which no
 * money changes hands, and online values from the settings. Nothing leaves the machine.
 *
 * <p>Every method is called on the game's thread and returns at once. Every report is made from {@link #pump}, and
 * each request gets exactly one closing report. A new request drops what was left of the last one of its kind,
 * whose callbacks the game has replaced by then.
 */
public final class PlatformHelper {
    /** Above five seconds, or the game takes the video for skipped and pays nothing. */
    private static final long VIDEO_MILLIS = 5200;

    private static final long SKIP_MILLIS = 1000;
    private static final long FAILURE_MILLIS = 200;
    private static final long INTERSTITIAL_MILLIS = 1500;
    private static final long PURCHASE_MILLIS = 500;
    private static final long STORE_VISIT_MILLIS = 1500;
    private static final long QUIT_TIP_MILLIS = 2000;

    private static final Schedule video = new Schedule();
    private static final Schedule interstitial = new Schedule();
    private static final Schedule purchase = new Schedule();
    private static final Schedule recovery = new Schedule();
    private static final Schedule quitTip = new Schedule();
    private static final Schedule storeVisit = new Schedule();
    private static final Schedule[] schedules = {video, interstitial, purchase, recovery, quitTip, storeVisit};

    private static int abTag;
    private static boolean loaded;
    private static boolean recovered;

    private PlatformHelper() {}

    /** Called by the desktop program once a frame. */
    public static void pump() {
        for (Schedule schedule : schedules) schedule.runDue();
    }

    public static void requestPermission() {}

    public static void vibrate() {}

    public static void initPlatform(int tag) {
        abTag = tag;
    }

    public static void initOnLoadComplete() {
        loaded = true;
    }

    public static void quitGame(String tip) {
        if (quitTip.isBusy()) {
            Desktop.quit();
            return;
        }
        Desktop.showTip(tip);
        quitTip.add(QUIT_TIP_MILLIS, () -> Desktop.showTip(""));
    }

    public static String getOnlineValue(String key, String otherwise) {
        return Desktop.setting("online." + key, otherwise);
    }

    public static String getChannelName() {
        return Desktop.setting("channel", "desktop");
    }

    public static boolean verifySensitiveWords(String text) {
        return true;
    }

    public static boolean isMoreGameButtonActive() {
        return false;
    }

    public static void showMoreGamePage() {}

    /** The game thanks the player when he comes back, so a visit that leads nowhere is played. */
    public static void comment() {
        String address = Desktop.setting("store_address", "");
        if (!address.isEmpty() && open(address)) return;
        begin(storeVisit);
        Desktop.showPanel("Store page", "Here you would rate the game");
        close(storeVisit, STORE_VISIT_MILLIS, Desktop::leaveAndReturn);
    }

    public static void openURL(String address) {
        open(address);
    }

    public static void event_bw(String name) {
        logEvent(name);
    }

    public static void event(String name, String json) {
        logEvent(name + " " + json.strip().replaceAll("\\s*\\n\\s*", " "));
    }

    public static boolean isLoadingAD() {
        return false;
    }

    public static boolean isVideoActive() {
        return !video.isBusy() && !outcomeOf("video").equals("none");
    }

    public static void showVideo(int network) {
        startVideo();
    }

    public static void showVideo(String position) {
        startVideo();
    }

    public static boolean isInterstitialActive(int position) {
        return !outcomeOf("interstitial").equals("none");
    }

    public static void showInterstitial(int position) {
        begin(interstitial);
        switch (outcomeOf("interstitial")) {
            case "none" -> {
                interstitial.add(0, PlatformHelper::interstitialADNotReadyCallback);
                close(interstitial, 0, PlatformHelper::interstitialADFailed);
            }
            case "fail" -> close(interstitial, FAILURE_MILLIS, PlatformHelper::interstitialADFailed);
            default -> {
                interstitial.add(0, PlatformHelper::interstitialADShowSuccessCallback);
                countDown(interstitial, INTERSTITIAL_MILLIS);
                close(interstitial, INTERSTITIAL_MILLIS, PlatformHelper::interstitialADFinished);
            }
        }
    }

    public static void purchase(String product, String dollars) {
        begin(purchase);
        // An entry of an earlier purchase would pay for this one, should the process end before its result.
        boolean accepted = Ledger.setPaid(product, false) && !Desktop.setting("purchase", "").equals("fail");
        Desktop.showPanel("Test purchase", dollars + ", no money is taken");
        close(purchase, PURCHASE_MILLIS, () -> {
            if (accepted && Ledger.setPaid(product, true)) purchaseSuccess();
            else purchaseFail();
        });
    }

    /** The game knows which of the paid products it has already given, and ignores those. */
    public static void onFirstPageEnter() {
        if (recovered) return;
        recovered = true;
        for (String product : Ledger.read()) {
            recovery.add(0, () -> {
                purchaseRecover(product);
                Ledger.setPaid(product, false);
            });
        }
    }

    /** The address may come from an online value: only the web is opened, and no shell sees it. */
    private static boolean open(String address) {
        if (!address.matches("(?i)https?://\\S+")) {
            Desktop.log("Not opened, since it is no web address: " + address);
            return false;
        }
        String opener = Desktop.setting("opener", "xdg-open");
        if (opener.isEmpty()) return false;
        try {
            new ProcessBuilder(opener, address).inheritIO().start();
            return true;
        } catch (IOException failure) {
            Desktop.log("Cannot open " + address + ": " + failure.getMessage());
            return false;
        }
    }

    private static void startVideo() {
        begin(video);
        video.add(0, PlatformHelper::videoADRequest);
        video.add(0, () -> videoADRequestResult(0));
        switch (outcomeOf("video")) {
            case "none" -> {
                video.add(0, PlatformHelper::videoADNotReady);
                close(video, 0, PlatformHelper::videoADFailed);
            }
            case "fail" -> close(video, FAILURE_MILLIS, PlatformHelper::videoADFailed);
            case "skip" -> playVideo(SKIP_MILLIS, PlatformHelper::videoADSkipped);
            default -> playVideo(VIDEO_MILLIS, PlatformHelper::videoADFinished);
        }
    }

    private static void playVideo(long millis, Runnable closingReport) {
        video.add(0, PlatformHelper::videoADShowSuccess);
        countDown(video, millis);
        close(video, millis, closingReport);
    }

    /** How the settings want an advertisement of this kind to end. None is ready before the game has loaded. */
    private static String outcomeOf(String kind) {
        return loaded ? Desktop.setting(kind, "finish") : "none";
    }

    private static void begin(Schedule request) {
        request.clear();
        Desktop.showPanel("", "");
    }

    private static void countDown(Schedule request, long millis) {
        long seconds = Math.round(millis / 1000.0);
        for (long gone = 0; gone < seconds; gone++) {
            String left = (seconds - gone) + " s";
            request.add(gone * 1000, () -> Desktop.showPanel("Advertisement", left));
        }
    }

    private static void close(Schedule request, long delayMillis, Runnable report) {
        request.add(delayMillis, () -> {
            Desktop.showPanel("", "");
            report.run();
        });
    }

    private static void logEvent(String event) {
        String file = Desktop.setting("event_log", "");
        if (file.isEmpty()) return;
        try {
            Files.write(
                    Path.of(Desktop.dataFolder()).resolve(file),
                    List.of(Desktop.now() + " " + abTag + " " + event),
                    StandardOpenOption.CREATE,
                    StandardOpenOption.APPEND);
        } catch (IOException | InvalidPathException failure) {
            Desktop.log("Cannot write " + file + ": " + failure);
        }
    }

    // The reports, which the game exports.

    public static native void shareSuccess();

    public static native void shareFailOrCancell();

    public static native void videoADRequest();

    public static native void videoADRequestResult(int code);

    public static native void videoADFinished();

    public static native void videoADSkipped();

    public static native void videoADFailed();

    public static native void videoADShowSuccess();

    public static native void videoADNotReady();

    public static native void interstitialADFinished();

    public static native void interstitialADFailed();

    public static native void interstitialADShowSuccessCallback();

    public static native void interstitialADNotReadyCallback();

    public static native void purchaseSuccess();

    public static native void purchaseFail();

    public static native void purchaseRecover(String product);
}
