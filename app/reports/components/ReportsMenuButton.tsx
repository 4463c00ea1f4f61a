import { useDispatch, useSelector } from "react-redux";
import { MenuButton } from "../../components/Menu";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { enableAllLocationsInReports } from "../../items/state/lists";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { isFeatureEnabled } from "../../state/featureToggles";

const selectIsMenuEnabled = isFeatureEnabled("MOBILE_USE_REPORT_MODE", "MOBILE_USE_REPORT_MODE_OVERRIDE");

/** Only signed-in people see the numbers of other locations, so the setting has no effect after they sign out. */
export const selectAllLocationsEnabled = (state: State): boolean =>
  selectAuthedPersonId(state) !== undefined && Boolean(state.lists?.allLocationsEnabledInReports);

/** Switches between the numbers of this location and those of all locations in the report. */
export const ReportsMenuButton = () => {
  const dispatch = useDispatch();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const isMenuEnabled = useSelector(selectIsMenuEnabled);
  const allLocationsEnabled = useSelector(selectAllLocationsEnabled);
  if (!isSignedIn || !isMenuEnabled) return null;
  return (
    <MenuButton
      iconName="filter-variant"
      accessibilityLabel={t("reports menu button")}
      activated={allLocationsEnabled}
      options={[
        {
          text: allLocationsEnabled ? t("Show current location") : t("Show all locations"),
          iconName: allLocationsEnabled ? "store-remove" : "store-plus",
          onPress: () => dispatch(enableAllLocationsInReports(!allLocationsEnabled)),
        },
      ]}
    />
  );
};
