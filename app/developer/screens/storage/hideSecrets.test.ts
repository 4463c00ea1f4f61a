import { expect, test } from "vitest";
import { hideSecrets, MASK } from "./hideSecrets";

const SIGNED = "eyJhbGciOiJIUzI1NiJ9.eyJpZCI6MX0.c2lnbmF0dXJl";

test.each([
  ["REMOTE_CONSOLE_CONFIG", '{"host":"10.0.0.2","token":"abc"}', `{"host":"10.0.0.2","token":"${MASK}"}`],
  ["PENDING_AUTH_CODES", '["HARBOR"]', MASK],
  ["SETTINGS", '{"wifi":{"ssid":"Bar","networkKey":1234}}', `{"wifi":{"ssid":"Bar","networkKey":"${MASK}"}}`],
  ["SETTINGS", JSON.stringify({ body: '{"pin":"1234"}' }), JSON.stringify({ body: `{"pin":"${MASK}"}` })],
  ["NAVIGATION", `/web?session=${SIGNED}`, `/web?session=${MASK}`],
  ["NAVIGATION", "/lists/1", "/lists/1"],
  ["LATEST_APP_VERSION", "4.10", "4.10"],
  ["SETTINGS", '{ "size": 1.0, "token": null }', '{ "size": 1.0, "token": null }'],
  ["SETTINGS", '{"cut off', '{"cut off'],
])("%s %s", (key, text, shown) => expect(hideSecrets(key, text)).toBe(shown));
