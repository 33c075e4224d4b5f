package tn.vantu.app;

import android.Manifest;
import android.app.DownloadManager;
import android.app.PictureInPictureParams;
import android.content.ActivityNotFoundException;
import android.content.BroadcastReceiver;
import android.content.ClipData;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.content.pm.PackageInfo;
import android.content.pm.PackageManager;
import android.content.pm.Signature;
import android.database.Cursor;
import android.media.AudioDeviceInfo;
import android.media.AudioManager;
import android.net.Uri;
import android.os.Build;
import android.os.Bundle;
import android.os.Environment;
import android.provider.Settings;
import android.util.Base64;
import android.util.Rational;
import android.view.WindowManager;
import androidx.activity.result.ActivityResult;
import androidx.core.content.ContextCompat;
import androidx.core.content.FileProvider;
import com.getcapacitor.JSObject;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.ActivityCallback;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import com.getcapacitor.annotation.PermissionCallback;
import com.google.android.gms.auth.api.phone.SmsRetriever;
import com.google.android.gms.common.api.CommonStatusCodes;
import com.google.android.gms.common.api.Status;
import java.io.File;
import java.io.FileOutputStream;
import java.io.IOException;
import java.nio.charset.StandardCharsets;
import java.security.MessageDigest;
import java.util.Arrays;
import java.util.Iterator;
import org.json.JSONObject;

/**
 * What no ready-made plug-in offers: several permissions at once, drawing over other apps, direct calls, video calls beside other apps, the audio route,
 * codes from text messages, documents, and messages to and from the companion app.
 */
@CapacitorPlugin(
    name = "VantuPhone",
    permissions = {
        @Permission(alias = "camera", strings = { Manifest.permission.CAMERA }),
        @Permission(alias = "microphone", strings = { Manifest.permission.RECORD_AUDIO }),
        @Permission(alias = "location", strings = { Manifest.permission.ACCESS_COARSE_LOCATION }),
        @Permission(alias = "preciseLocation", strings = { Manifest.permission.ACCESS_FINE_LOCATION }),
        @Permission(alias = "call", strings = { Manifest.permission.CALL_PHONE })
    }
)
public class VantuPhonePlugin extends Plugin {

    private static final String COMPANION = "korvex.callDetector";

    private volatile boolean inCall;
    private BroadcastReceiver companion;
    private BroadcastReceiver textReceiver;
    private PluginCall textCall;

    @Override
    public void load() {
        companion = new BroadcastReceiver() {
            @Override
            public void onReceive(Context context, Intent intent) {
                Bundle extras = intent.getExtras();
                JSObject data = new JSObject();
                if (extras != null) {
                    for (String key : extras.keySet()) {
                        Object value = extras.get(key);
                        if (value != null) data.put(key, value.toString());
                    }
                }
                notifyListeners("companion", data);
            }
        };
        listen(companion, COMPANION + ".ACTION_SEND", null);
    }

    @Override
    protected void handleOnDestroy() {
        getContext().unregisterReceiver(companion);
        endText(null);
    }

    // Drawing over other apps

    @PluginMethod
    public void canDrawOver(PluginCall call) {
        JSObject result = new JSObject();
        result.put("granted", Settings.canDrawOverlays(getContext()));
        call.resolve(result);
    }

    @PluginMethod
    public void requestDrawOver(PluginCall call) {
        if (Settings.canDrawOverlays(getContext())) {
            canDrawOver(call);
            return;
        }
        Uri app = Uri.fromParts("package", getContext().getPackageName(), null);
        startActivityForResult(call, new Intent(Settings.ACTION_MANAGE_OVERLAY_PERMISSION, app), "afterDrawOver");
    }

    @ActivityCallback
    private void afterDrawOver(PluginCall call, ActivityResult result) {
        if (call != null) canDrawOver(call);
    }

    // Telephone

    @PluginMethod
    public void call(PluginCall call) {
        if (getPermissionState("call") == PermissionState.GRANTED) dial(call);
        else requestPermissionForAlias("call", call, "dial");
    }

    /** Without the permission the dialer opens, where the person starts the call. */
    @PermissionCallback
    private void dial(PluginCall call) {
        String number = call.getString("number", "");
        String action = getPermissionState("call") == PermissionState.GRANTED ? Intent.ACTION_CALL : Intent.ACTION_DIAL;
        try {
            getActivity().startActivity(new Intent(action, Uri.fromParts("tel", number, null)));
            call.resolve();
        } catch (ActivityNotFoundException error) {
            call.reject("No app makes calls", error);
        }
    }

    // Calls of the app

    @PluginMethod
    public void stayAwake(PluginCall call) {
        boolean on = call.getBoolean("on", false);
        inCall = call.getBoolean("call", false);
        getActivity().runOnUiThread(() -> {
            if (on) getActivity().getWindow().addFlags(WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON);
            else getActivity().getWindow().clearFlags(WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON);
        });
        call.resolve();
    }

    /** Out of view the call would get neither camera nor microphone. While those are being asked for, nobody leaves the app. */
    void keepCallInSight() {
        if (!inCall || getPermissionState("microphone") != PermissionState.GRANTED) return;
        // Small phones have no such window, and older ones of them end an app that asks for it.
        if (!getContext().getPackageManager().hasSystemFeature(PackageManager.FEATURE_PICTURE_IN_PICTURE)) return;
        getActivity().enterPictureInPictureMode(new PictureInPictureParams.Builder().setAspectRatio(new Rational(3, 4)).build());
    }

    // Audio route

    @PluginMethod
    public void audioRoute(PluginCall call) {
        String mode = call.getString("mode", "normal");
        AudioManager audio = (AudioManager) getContext().getSystemService(Context.AUDIO_SERVICE);
        boolean earpiece = "earpiece".equals(mode);
        boolean bluetooth = "bluetooth".equals(mode);
        if ("ringtone".equals(mode)) audio.setMode(AudioManager.MODE_RINGTONE);
        else audio.setMode(earpiece || bluetooth ? AudioManager.MODE_IN_COMMUNICATION : AudioManager.MODE_NORMAL);

        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) {
            audio.clearCommunicationDevice();
            int type = earpiece
                ? AudioDeviceInfo.TYPE_BUILTIN_EARPIECE
                : bluetooth ? AudioDeviceInfo.TYPE_BLUETOOTH_SCO : AudioDeviceInfo.TYPE_BUILTIN_SPEAKER;
            for (AudioDeviceInfo device : audio.getAvailableCommunicationDevices()) {
                if (device.getType() == type) audio.setCommunicationDevice(device);
            }
        } else {
            audio.setSpeakerphoneOn(!earpiece && !bluetooth);
            if (bluetooth) audio.startBluetoothSco();
            else audio.stopBluetoothSco();
            audio.setBluetoothScoOn(bluetooth);
        }
        call.resolve();
    }

    // Text messages

    /** The first 11 characters of the hash of package name and signing key, as the messages must end with. */
    @PluginMethod
    public void appHash(PluginCall call) {
        try {
            String name = getContext().getPackageName();
            byte[] hash = MessageDigest.getInstance("SHA-256").digest(
                (name + " " + signature(name).toCharsString()).getBytes(StandardCharsets.UTF_8)
            );
            JSObject result = new JSObject();
            result.put("hash", Base64.encodeToString(Arrays.copyOf(hash, 9), Base64.NO_PADDING | Base64.NO_WRAP).substring(0, 11));
            call.resolve(result);
        } catch (Exception error) {
            call.reject("The app's hash cannot be computed", error);
        }
    }

    @SuppressWarnings("deprecation")
    private Signature signature(String name) throws PackageManager.NameNotFoundException {
        PackageManager packages = getContext().getPackageManager();
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) {
            PackageInfo info = packages.getPackageInfo(name, PackageManager.GET_SIGNING_CERTIFICATES);
            return info.signingInfo.getApkContentsSigners()[0];
        }
        return packages.getPackageInfo(name, PackageManager.GET_SIGNATURES).signatures[0];
    }

    @PluginMethod
    public void nextText(PluginCall call) {
        endText(null);
        textCall = call;
        textReceiver = new BroadcastReceiver() {
            @Override
            public void onReceive(Context context, Intent intent) {
                Bundle extras = intent.getExtras();
                Status status = extras == null ? null : (Status) extras.get(SmsRetriever.EXTRA_STATUS);
                boolean arrived = status != null && status.getStatusCode() == CommonStatusCodes.SUCCESS;
                endText(arrived ? extras.getString(SmsRetriever.EXTRA_SMS_MESSAGE) : null);
            }
        };
        // Only the phone's own services may send this.
        listen(textReceiver, SmsRetriever.SMS_RETRIEVED_ACTION, SmsRetriever.SEND_PERMISSION);
        SmsRetriever.getClient(getContext()).startSmsRetriever().addOnFailureListener((error) -> endText(null));
    }

    /** Answers the waiting call, if there is one, and stops listening. */
    private void endText(String text) {
        if (textReceiver != null) getContext().unregisterReceiver(textReceiver);
        textReceiver = null;
        if (textCall == null) return;
        JSObject result = new JSObject();
        result.put("text", text == null ? JSONObject.NULL : text);
        textCall.resolve(result);
        textCall = null;
    }

    // Documents

    @PluginMethod
    public void openDocument(PluginCall call) {
        DownloadManager downloads = (DownloadManager) getContext().getSystemService(Context.DOWNLOAD_SERVICE);
        Uri address = Uri.parse(call.getString("url", ""));
        if (!"https".equals(address.getScheme())) {
            call.reject("Only https addresses are fetched");
            return;
        }
        String name = fileName(call);
        boolean open = call.getBoolean("open", true);
        long id = downloads.enqueue(
            new DownloadManager.Request(address)
                .setTitle(call.getString("title", name))
                .setMimeType(call.getString("type"))
                .setNotificationVisibility(DownloadManager.Request.VISIBILITY_VISIBLE_NOTIFY_COMPLETED)
                .setDestinationInExternalFilesDir(getContext(), Environment.DIRECTORY_DOWNLOADS, name)
        );
        BroadcastReceiver finished = new BroadcastReceiver() {
            @Override
            public void onReceive(Context context, Intent intent) {
                if (intent.getLongExtra(DownloadManager.EXTRA_DOWNLOAD_ID, -1) != id) return;
                context.unregisterReceiver(this);
                JSObject result = new JSObject();
                Uri document = downloads.getUriForDownloadedFile(id);
                result.put("opened", open ? show(document, downloads.getMimeTypeForDownloadedFile(id)) : document != null);
                call.resolve(result);
            }
        };
        listen(finished, DownloadManager.ACTION_DOWNLOAD_COMPLETE, null);
    }

    @PluginMethod
    public void openFile(PluginCall call) {
        File file = new File(getContext().getExternalFilesDir(null), fileName(call));
        try (FileOutputStream out = new FileOutputStream(file)) {
            out.write(Base64.decode(call.getString("data", ""), Base64.DEFAULT));
        } catch (IOException | IllegalArgumentException error) {
            call.reject("The file could not be written");
            return;
        }
        Uri document = FileProvider.getUriForFile(getContext(), getContext().getPackageName() + ".fileprovider", file);
        String type = call.getString("type", "application/octet-stream");
        JSObject result = new JSObject();
        result.put("opened", call.getBoolean("share", false) ? share(document, type, call.getString("text")) : show(document, type));
        call.resolve(result);
    }

    @PluginMethod
    public void forgetDocuments(PluginCall call) {
        DownloadManager downloads = (DownloadManager) getContext().getSystemService(Context.DOWNLOAD_SERVICE);
        try (Cursor fetched = downloads.query(new DownloadManager.Query())) {
            while (fetched != null && fetched.moveToNext()) downloads.remove(fetched.getLong(fetched.getColumnIndexOrThrow(DownloadManager.COLUMN_ID)));
        }
        for (String name : new String[] { null, Environment.DIRECTORY_DOWNLOADS }) {
            File folder = getContext().getExternalFilesDir(name);
            File[] kept = folder == null ? null : folder.listFiles(File::isFile);
            if (kept != null) for (File file : kept) file.delete();
        }
        call.resolve();
    }

    /** The last part alone: a name never leads out of the folder. */
    private String fileName(PluginCall call) {
        return new File(call.getString("name", "document")).getName();
    }

    private boolean share(Uri document, String type, String text) {
        Intent send = new Intent(Intent.ACTION_SEND).setType(type).putExtra(Intent.EXTRA_STREAM, document).putExtra(Intent.EXTRA_TEXT, text);
        send.setClipData(ClipData.newRawUri(null, document));
        return start(Intent.createChooser(send.addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION), null));
    }

    private boolean show(Uri document, String type) {
        return document != null && start(new Intent(Intent.ACTION_VIEW).setDataAndType(document, type).addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION));
    }

    private boolean start(Intent intent) {
        try {
            getActivity().startActivity(intent);
            return true;
        } catch (ActivityNotFoundException error) {
            return false;
        }
    }

    // Companion app

    @PluginMethod
    public void tellCompanion(PluginCall call) {
        Intent message = new Intent(COMPANION + ".ACTION_INFO").setPackage(COMPANION);
        JSObject info = call.getObject("info", new JSObject());
        for (Iterator<String> keys = info.keys(); keys.hasNext();) {
            String key = keys.next();
            message.putExtra(key, info.getString(key));
        }
        getContext().sendBroadcast(message);
        call.resolve();
    }

    private void listen(BroadcastReceiver receiver, String action, String senderPermission) {
        ContextCompat.registerReceiver(
            getContext(), receiver, new IntentFilter(action), senderPermission, null, ContextCompat.RECEIVER_EXPORTED
        );
    }
}
