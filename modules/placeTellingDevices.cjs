const { withAndroidManifest } = require("expo/config-plugins");

const SEARCH = "android.permission.BLUETOOTH_SCAN";

/**
 * The library for Bluetooth promises Android that nobody learns from a search where this device is. Android then hides what
 * could tell it, such as sensors that work as beacons. What the library's plugin is told takes nothing of that back.
 * Plugins run from the last to the first: this one has to stand before the library's.
 */
module.exports = (config) =>
  withAndroidManifest(config, (changed) => {
    const search = changed.modResults.manifest["uses-permission"].find(
      ({ $ }) => $["android:name"] === SEARCH,
    );
    search.$["tools:remove"] = "android:usesPermissionFlags";
    return changed;
  });
