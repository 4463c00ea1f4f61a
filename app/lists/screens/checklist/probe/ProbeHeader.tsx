import { useDispatch, useSelector } from "react-redux";
import { toProbeSettings } from "../../../../bluetooth/components/settings/ProbeSettings";
import { allowNumPadEntryOnProbe } from "../../../../bluetooth/state/probeSelectors";
import { IconButton, useDimensions } from "../../../../components";
import { Drawer } from "../../../../components/Drawer";
import { t } from "../../../../core/translator";
import { updateItemUuid, updateRecordedItemId, updateSelectedResultId } from "../../../../items/state/lists";
import { useWayBack } from "../../../../router";
import { selectIsDeviceAdmin } from "../../../../state/auth/personAuth";

interface Props {
  readonly title: string;
  /** Goes back to the list, at the measured item. */
  readonly onBack: () => void;
  readonly onNumberPad: () => void;
}

const HEADER_ICON_SIZE = 20;
/** From this height on there is room for the food, the question about it and the question in a second language. */
const HAS_ROOM = 700;

export const ProbeHeader = ({ title, onBack, onNumberPad }: Props) => {
  const dispatch = useDispatch();
  const { height } = useDimensions();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const isNumberPadAllowed = useSelector(allowNumPadEntryOnProbe);
  const leave = () => {
    // This comes first: it closes the last summary, and with that a completed list.
    dispatch(updateRecordedItemId(null));
    dispatch(updateItemUuid(null));
  };
  const goBack = () => {
    leave();
    dispatch(updateSelectedResultId(null));
    onBack();
  };
  useWayBack(goBack);
  return (
    <Drawer.Header
      title={title}
      titleLines={height < HAS_ROOM ? 2 : 4}
      closeIcon="arrow-left"
      onClose={goBack}
      rightItem={
        <>
          {isNumberPadAllowed && (
            <IconButton
              iconName="calculator"
              size={HEADER_ICON_SIZE}
              accessibilityLabel={t("Enter by hand")}
              onPress={() => {
                leave();
                onNumberPad();
              }}
            />
          )}
          {isDeviceAdmin && (
            <IconButton
              iconName="cog"
              size={HEADER_ICON_SIZE}
              accessibilityLabel={t("Probe settings")}
              onPress={() => void toProbeSettings()}
            />
          )}
        </>
      }
    />
  );
};
