/*
 * Puts the app bar around a shift's screen and runs the menu behind the bar's right icon. The
 * caller supplies the body through render and gets back the scroll props that the body has to use.
 * A choice in the menu opens a drop or trade request, and both carry the params of useShiftOrigin
 * along.
 */
import { type ReactNode, useState } from "react";
import type { ScrollViewProps } from "react-native";
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId, selectLoggedInPersonRoles } from "../../../state/auth/personAuth";
import { FadingAppBarView } from "../../components/FadingAppBarView";
import { REQUEST_TYPE } from "../../enums";
import { timestampToCompactTitle } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import { goToRequestView, isActionMenuEnabled, isShiftForAnotherLocation } from "../../model/shiftRequests";
import { isPerson } from "../../model/shiftStatus";
import { useAnimatedRouter } from "../../router";
import { ChangeLocationDialog } from "./ChangeLocationDialog";
import { ShiftDetailsActionMenu } from "./ShiftDetailsActionMenu";
import { useShiftOrigin } from "./useShiftOrigin";

interface Props {
  /** Until the shift is known, the bar has no title and no menu. */
  readonly shift: FormattedShift | null | undefined;
  /**
   * Called inside the app bar's own render, which supplies the scroll props.
   */
  readonly render: (content: {
    readonly scrollProps: Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle">;
  }) => ReactNode;
}

/** The frame of a shift's screen. Its bar has the menu of requests for the shift. */
export const ShiftDetailsFrame = ({ shift, render }: Props) => {
  const { goBackLeft, pushDown } = useAnimatedRouter();
  const { showPortal } = usePromisePortal();
  const personId = useSelector(selectAuthedPersonId);
  const locationId = useSelector(selectLocationId);
  const roles = useSelector(selectLoggedInPersonRoles);
  const origin = useShiftOrigin();
  // Says only that the menu was asked for. It shows when hasMenu is true as well.
  const [isOpen, setIsOpen] = useState(false);
  // Nobody can give a shift away once it has begun.
  useMinute();
  // Worked out on each render and not kept in state, so it follows the time. When it turns false,
  // the bar's icon and an open menu disappear together.
  const hasMenu = !!shift && isActionMenuEnabled(shift, new Set(roles.map(({ id }) => id)), locationId);

  // Only the menu of one's own shift offers this, so the shift goes in as myShiftId. Unlike a
  // trade, it isn't held back by the location.
  const drop = () =>
    goToRequestView({
      type: REQUEST_TYPE.DROP,
      myShiftId: shift?.parentId,
      isCalendarRoute: false,
      push: pushDown,
      ...origin,
    });
  /** Asks for a trade, which people can do only at the shift's location. */
  const trade = (shifts: {
    /**
     * Callers give one of the two ids: myShiftId to offer one's own shift, coworkerShiftId to ask
     * for somebody else's.
     */
    readonly myShiftId?: string | null;
    readonly coworkerShiftId?: string | null;
  }) => {
    // On a device at one location, a trade for a shift at another ends in the dialog, and no
    // request opens.
    if (shift && isShiftForAnotherLocation(shift, locationId))
      return showPortal(ChangeLocationDialog, { action: t("trade it"), shift });
    // The origin is spread last, so its fields would win over others of the same name.
    return goToRequestView({
      type: REQUEST_TYPE.TRADE,
      isCalendarRoute: false,
      push: pushDown,
      ...shifts,
      ...origin,
    });
  };
  return (
    <FadingAppBarView
      title={shift ? timestampToCompactTitle(shift.startTimestamp) : ""}
      onLeftIconPress={goBackLeft}
      rightIcon={hasMenu ? "dots-vertical" : undefined}
      rightIconAccessibilityLabel={t("Shift details action menu button")}
      onRightIconPress={() => setIsOpen(true)}
      render={(content) => (
        <>
          <ShiftDetailsActionMenu
            isOpen={isOpen && hasMenu}
            onCloseMenu={() => setIsOpen(false)}
            isMyShift={isPerson(shift?.person, personId)}
            onDropShiftPress={drop}
            onTradeShiftPress={() => trade({ myShiftId: shift?.parentId })}
            onRequestTradePress={() => trade({ coworkerShiftId: shift?.parentId })}
          />
          {render(content)}
        </>
      )}
    />
  );
};
