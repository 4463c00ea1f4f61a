import { lightTheme } from "../../components";
import { WebView } from "../../components/WebView/WebView";
import type { ViewerProps } from "./types";

type Props = Pick<ViewerProps, "fileInfo" | "isFullScreen" | "onFullScreenPress" | "disableHeader">;

const { BACK, FORWARD, REFRESH } = WebView.ACTIONS;
const ACTIONS = [BACK, FORWARD, REFRESH];

/** On white paper in both themes: the company may have coloured its texts. */
const STYLE = `body { font-family: sans-serif; color: ${lightTheme.colors.gray800} }`;

const toDocument = (content: string): string =>
  `<html><head><meta name="viewport" content="width=device-width, initial-scale=1"><style>${STYLE}</style></head><body>${content}</body></html>`;

/** A page of the company's library. */
export const HtmlViewer = ({ fileInfo, isFullScreen, onFullScreenPress, disableHeader = false }: Props) => (
  <WebView
    enableHeader={!disableHeader}
    accessibilityLabel={fileInfo.name ?? undefined}
    enabledActions={ACTIONS}
    onFullScreenPress={onFullScreenPress}
    expanded={isFullScreen}
    // Pages of the library may have films of other sites in them. An announcement is only read.
    javaScriptEnabled={!disableHeader}
    source={{ html: toDocument(fileInfo.html ?? "") }}
  />
);
