import { afterEach, expect, test, vi } from "vitest";
import { shownSnackbar } from "../../components/snackbar/SnackbarManager";
import { commitInBackground } from "../../graphql/client/mutations";
import { HttpError } from "../../http/httpClient";
import { cloudPrintLabels } from "./cloudPrint";

vi.mock("../../graphql/client/mutations", () => ({ commitInBackground: vi.fn() }));
const commit = vi.mocked(commitInBackground);
afterEach(() => commit.mockReset());

const printed = { succeeded: true };
const later = { mobileAppCommand: { completionTimestamp: 5 } };
const open = { succeeded: null, mobileAppCommand: { errorCode: null } };
const OPEN = "Cloud print request timed out. Status cannot be determined.";

test.each([
  [[printed], true, "Cloud print success"],
  [[printed, later], true, "Cloud print success"],
  [[printed, open], false, OPEN],
  [[], false, OPEN],
  // One that went wrong counts, wherever it stands.
  [[printed, { errorMessage: "No paper" }], false, "Cloud print failed: No paper"],
  [
    [open, { succeeded: true, mobileAppCommand: { errorCode: "CLOUD_PRINTING_ERROR" } }],
    false,
    "Cloud print failed: CLOUD_PRINTING_ERROR",
  ],
])("the answer %j is told as it is", async (payload, success, text) => {
  commit.mockResolvedValue({ payload, errors: [] });
  expect(await cloudPrintLabels([{ id: "L1" }, { id: "L2" }], 3)).toEqual({ success });
  expect(shownSnackbar.get()?.message).toBe(text);
  expect(commit.mock.calls[0]?.[0]).toMatchObject({
    online: true,
    variables: {
      printLabels: [
        { labelId: "L1", quantity: 3 },
        { labelId: "L2", quantity: 3 },
      ],
    },
  });
});

const unanswered = new HttpError("Network Error", { method: "post", url: "" });
test.each([
  ["Server error", undefined],
  ["Check your connection.", unanswered],
])("a request that never arrived is no silence: %s", async (text, cause) => {
  commit.mockRejectedValue(new Error("Server error", { cause }));
  expect(await cloudPrintLabels([{ id: "L1" }])).toEqual({ success: false });
  expect(shownSnackbar.get()?.message).toBe(`Cloud print failed: ${text}`);
});

test("nothing is sent for no labels", async () => {
  expect(await cloudPrintLabels([])).toEqual({ success: true });
  expect(commit).not.toHaveBeenCalled();
});
