/*
 * Opens a drawer about time off refused at several locations, filled from fixed samples. A button
 * hands the drawer component and its props to the promise portal, and a switch chooses between one
 * failed location and six mixed ones. The switch thus decides what the next opened drawer gets.
 */
import { useAppTheme, usePromisePortal } from "../../../components";
import { PromoButton } from "../../../components/PromoButton";
import { MultiLocationErrorDrawer } from "../../../schedule/components/MultiLocationErrorDrawer";
import { TIME_OFF_REFUSALS as CODES, type LocationStatus } from "../../../schedule/timeOff/locations";
import { useBoolean } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * The distinct ending makes it easy to see whether the drawer shows the whole name or cuts it off.
 */
const LONG_NAME = "AReallyLongLocationName is WhatIWant so I_END";

/**
 * Its only location has an error code, so no location is without a refusal.
 */
const ONE_LOCATION: readonly LocationStatus[] = [
  {
    location: { id: "Location1", name: "Location 1" },
    errorCodes: [CODES.ERROR_INSUFFICIENT_ADVANCE_NOTICE],
  },
];

/**
 * Covers one code and two codes for a location, and codes that are plain strings instead of
 * members of TIME_OFF_REFUSALS. The last entry has null for its codes, which is what sets this
 * sample apart from the one where all have failed.
 */
const SIX_LOCATIONS: readonly LocationStatus[] = [
  {
    location: { id: "Location1", name: "Location 1" },
    errorCodes: [CODES.ERROR_INSUFFICIENT_ADVANCE_NOTICE, "SOME_ERROR"],
  },
  {
    location: { id: "Location2", name: "Location 2" },
    errorCodes: [CODES.ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED, CODES.ERROR_TIMEOFF_NOT_ALLOWED],
  },
  { location: { id: "Location3", name: "Location 3" }, errorCodes: ["SOME_ERROR"] },
  {
    location: { id: "Location4", name: "Location 4" },
    errorCodes: [CODES.ERROR_INSUFFICIENT_ADVANCE_NOTICE, CODES.ERROR_TIMEOFF_BLOCKED_DATE],
  },
  { location: { id: LONG_NAME, name: LONG_NAME }, errorCodes: ["ERROR_MULTI_LOCATION_NO_ROLE"] },
  { location: { id: LONG_NAME, name: LONG_NAME }, errorCodes: null },
];

const MultiLocationErrorDrawerSandbox = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const haveAllFailed = useBoolean("All Locations Failed", false);
  return (
    <SamplePage>
      <PromoButton
        label="Show MultiLocationErrorDrawer"
        buttonColor={colors.primary}
        onPress={() =>
          showPortal(MultiLocationErrorDrawer, {
            locationStatuses: haveAllFailed ? ONE_LOCATION : SIX_LOCATIONS,
          })
        }
      />
    </SamplePage>
  );
};

const multiLocationErrorDrawer: SandboxEntry = {
  name: "MultiLocationErrorDrawer",
  components: { MultiLocationErrorDrawerSandbox },
};

export default multiLocationErrorDrawer;
