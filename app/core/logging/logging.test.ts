import { expect, it } from "vitest";
import { logSyncUp, onError, recentEntries, serialiseError } from ".";

/** As an HTTP client throws it: with all of its request. */
const failedLogin = Object.assign(new Error("Request failed with status code 401"), {
  config: {
    method: "post",
    url: "https://kevra.example/v1/device?signature=secret",
    headers: { kevra_auth_token: "secret" },
    data: { password: "secret" },
    auth: { username: "secret", password: "secret" },
  },
  response: { status: 401, data: { token: "secret" }, headers: { kevra_auth_token: "secret" } },
});

it("keeps the secrets of a request out of the log", () => {
  expect(serialiseError(failedLogin)).toMatchObject({ status: 401, method: "post", path: "/v1/device" });
  onError("LOGIN_FAILED", failedLogin);
  logSyncUp("SYNC_UP_ENDED", { reason: failedLogin });
  expect(recentEntries().slice(-2)).toMatchObject([
    { signature: "LOGIN_FAILED" },
    { signature: "SYNC_UP_ENDED" },
  ]);
  expect(JSON.stringify(recentEntries())).not.toContain("secret");
});

it("never fails, whatever it is given", () => {
  const unreadable = {
    get message(): string {
      throw new Error("no");
    },
  };
  for (const thrown of [undefined, null, 7, "text", {}, unreadable]) onError("ODD_ERROR", thrown);
  expect(recentEntries().at(-1)?.signature).toBe("ODD_ERROR");
});
