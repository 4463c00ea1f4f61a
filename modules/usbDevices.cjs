const { AndroidConfig, withAndroidManifest } = require("expo/config-plugins");

const ATTACHED = { "android:name": "android.hardware.usb.action.USB_DEVICE_ATTACHED" };

/**
 * Android remembers that people have allowed a USB device only for applications that open when it is plugged in. Without this
 * they would have to allow the printer again after each restart.
 */
module.exports = (config) =>
  withAndroidManifest(config, (changed) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(changed.modResults);
    const lists = activity["meta-data"] ?? [];
    // `expo prebuild --no-clean` begins with the last manifest. Android builds nothing from one that names the list twice.
    if (lists.some(({ $ }) => $["android:name"] === ATTACHED["android:name"])) return changed;
    activity["intent-filter"].push({ action: [{ $: ATTACHED }] });
    // The list of devices lies in the module `usb`.
    activity["meta-data"] = [...lists, { $: { ...ATTACHED, "android:resource": "@xml/usb_devices" } }];
    return changed;
  });
