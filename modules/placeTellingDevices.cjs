const { withAndroidManifest } = require("expo/config-plugins");

const SEARCH = "android.permission.BLUETOOTH_SCAN";

/**
 * The Bluetooth library declares to Android that searches aren't used to find out where this device is. Android then
 * hides devices that could tell it, such as sensors that work as beacons. No option of the library's plugin removes
 * that declaration, so this plugin does. Plugins run from the last to the first: this one has to stand before the
 * library's.
 */
module.exports = (config) =>
  withAndroidManifest(config, (changed) => {
    const search = changed.modResults.manifest["uses-permission"].find(
      ({ $ }) => $["android:name"] === SEARCH,
    );
    search.$["tools:remove"] = "android:usesPermissionFlags";
    return changed;
  });
