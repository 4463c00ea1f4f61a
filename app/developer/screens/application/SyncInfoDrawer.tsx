/*
 * Shows one of the two sync errors in a drawer, its message as the title and its stack as
 * selectable text.
 */
import { type PopupProps, Text, useAppTheme } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { getErrorMessage } from "../../../core/text/errorMessage";
import type { SyncInfo } from "../../../state/syncInfo";

interface Props extends PopupProps {
  readonly syncInfo: SyncInfo;
  /**
   * Chooses which of the two errors in syncInfo is shown.
   */
  readonly syncErrorKey: "syncUpError" | "syncDownError";
}

/** The whole error of the last sync. */
export const SyncInfoDrawer = ({ open, cancel, requestClose, syncInfo, syncErrorKey }: Props) => {
  const { colors } = useAppTheme();
  // Only an Error has a stack to show. For other values the body stays empty, as React draws
  // nothing for false.
  const error = syncInfo[syncErrorKey];
  return (
    <Drawer visible={open} onClose={cancel} width={600}>
      <Drawer.Header title={getErrorMessage(error)} headerColor={colors.red500} onClose={requestClose} />
      <Drawer.Content>
        <Text selectable variant="body2">
          {error instanceof Error && error.stack}
        </Text>
      </Drawer.Content>
    </Drawer>
  );
};
