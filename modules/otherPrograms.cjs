const { withAndroidManifest } = require("expo/config-plugins");

const SCHEMES = ["mailto", "tel", "sms"];

/**
 * Android tells an application only of programs for addresses that it has named. Without these a telephone number in a page
 * or a document would lead nowhere.
 */
module.exports = (config) =>
  withAndroidManifest(config, (changed) => {
    const { manifest } = changed.modResults;
    const intent = SCHEMES.map((scheme) => ({
      action: [{ $: { "android:name": "android.intent.action.VIEW" } }],
      data: [{ $: { "android:scheme": scheme } }],
    }));
    manifest.queries = [...(manifest.queries ?? []), { intent }];
    return changed;
  });
