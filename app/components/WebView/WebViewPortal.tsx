import { StatusBar } from "react-native";
import { t } from "../../core/translator";
import type { PopupProps } from "../portal/host";
import { DialogFrame } from "../portal/Layer";
import { useEndWhenClosed } from "../portal/useEndWhenClosed";
import { useAppTheme } from "../theme";
import { WebView } from "./WebView";

interface Props extends PopupProps {
  readonly uri: string;
  readonly title?: string;
}

/** A page of ours over the whole screen, such as a help article. */
export const WebViewPortal = ({ uri, title = `Kevra - ${t("Support")}`, open, cancel }: Props) => {
  const { colors } = useAppTheme();
  useEndWhenClosed({ open, cancel });
  return (
    <DialogFrame accessibilityLabel={title} onDismiss={cancel} style={{ backgroundColor: colors.surface }}>
      <StatusBar hidden />
      <WebView
        enableHeader
        title={title}
        enabledActions={REFRESH}
        onClosePress={cancel}
        allowOpenExternal
        source={{ uri }}
      />
    </DialogFrame>
  );
};

const REFRESH = [WebView.ACTIONS.REFRESH];
