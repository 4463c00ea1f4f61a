import { execFile } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { promisify } from "node:util";
import { AndroidConfig } from "expo/config-plugins";
import { expect, it } from "vitest";

type Attributes = Readonly<Record<string, string | undefined>>;

/** The application's permissions, with the attributes that Android's tools find in the end: libraries declare some too. */
async function readDeclared(): Promise<ReadonlyMap<string, Attributes>> {
  const declared = new Map<string, Attributes>();
  const { dependencies } = JSON.parse(readFileSync("package.json", "utf8"));
  for (const name of Object.keys(dependencies)) {
    const path = `node_modules/${name}/android/src/main/AndroidManifest.xml`;
    if (!existsSync(path)) continue;
    const { manifest } = await AndroidConfig.Manifest.readAndroidManifestAsync(path);
    for (const { $ } of manifest["uses-permission"] ?? [])
      declared.set($["android:name"], { ...declared.get($["android:name"]), ...$ });
  }
  const { stdout } = await promisify(execFile)(
    "node_modules/.bin/expo",
    ["config", "--type", "introspect", "--json"],
    { env: { ...process.env, EXPO_OFFLINE: "1" }, maxBuffer: Infinity },
  );
  const { manifest } = JSON.parse(stdout)._internal.modResults.android.manifest;
  for (const { $ } of manifest["uses-permission"]) {
    const name = $["android:name"];
    const { [$["tools:remove"]]: _removed, ...inherited } = declared.get(name) ?? {};
    if ($["tools:node"] === "remove") declared.delete(name);
    else declared.set(name, { ...inherited, ...$ });
  }
  return declared;
}

it("on Android the application never asks for the microphone, and a Bluetooth search finds beacons too", async () => {
  const declared = await readDeclared();
  expect([...declared.keys()]).not.toContain("android.permission.RECORD_AUDIO");
  const search = declared.get("android.permission.BLUETOOTH_SCAN");
  expect(search).toBeDefined();
  expect(search).not.toHaveProperty(["android:usesPermissionFlags"]);
});
