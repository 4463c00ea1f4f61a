import { lightTheme, ROWS_COLUMN } from "../../components";
import { WebView } from "../../components/WebView/WebView";
import type { ViewerProps } from "./types";

type Props = Pick<ViewerProps, "fileInfo" | "isFullScreen" | "onFullScreenPress" | "disableHeader">;

const { BACK, FORWARD, REFRESH } = WebView.ACTIONS;
const ACTIONS = [BACK, FORWARD, REFRESH];

/** On white paper in both themes: the company may have coloured its texts. Lines stay short enough to be read. */
const STYLE = `
  body {
    box-sizing: border-box; max-width: ${ROWS_COLUMN.maxWidth}px; margin: 0 auto; padding: 8px 24px;
    font: 16px/1.5 sans-serif; color: ${lightTheme.colors.gray800};
  }
  h1, h2, h3 { line-height: 1.25 }
  img { max-width: 100%; height: auto }
`;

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
