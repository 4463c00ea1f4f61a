/*
 * Shows a website in a dialog and tidies up when it is left. The close button and the dismissal of
 * the frame run the same `close`, which is also handed to `useEndWhenClosed`. It clears the
 * cookies first if nobody is signed in, and then ends the popup with `cancel`.
 */
import { StatusBar } from "react-native";
import { useSelector } from "react-redux";
import { type PopupProps, useAppTheme } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { WebView } from "../../components/WebView/WebView";
import { t } from "../../core/translator";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { clearCookies } from "../clearCookies";

interface Props extends PopupProps {
  readonly uri: string;
  readonly title: string;
}

const { REFRESH, BACK, FORWARD, MODIFY_URL } = WebView.ACTIONS;
/**
 * Made once outside the component, so that the web view gets the same array at each render.
 */
const ACTIONS = [REFRESH, BACK, FORWARD, MODIFY_URL];

/** Shows another website over the whole screen. */
export const ExternalLinkWebView = ({ uri, title, open, cancel }: Props) => {
  const { colors } = useAppTheme();
  const isAuthed = useSelector(selectAuthedPersonId) !== undefined;
  const isOwnDevice = useSelector(selectIsPersonalOrEmployeeDevice);
  // `cancel` waits for the clearing. A store that fails can't keep the dialog open, since
  // `clearCookies` goes through `attempt`; were it to reject, `cancel` would not be reached.
  const close = async () => {
    // After a sign-out the next person must not find the website signed in.
    if (!isAuthed) await clearCookies();
    cancel();
  };
  useEndWhenClosed({ open, cancel: close });
  return (
    <DialogFrame accessibilityLabel={title} onDismiss={close} style={{ backgroundColor: colors.surface }}>
      <StatusBar hidden />
      <WebView
        isOtherSite
        outsideCaption={isOwnDevice ? undefined : t("If you log in there, log out again before you leave.")}
        enableHeader
        title={title}
        enabledActions={ACTIONS}
        onClosePress={close}
        allowOpenExternal
        source={{ uri }}
      />
    </DialogFrame>
  );
};
