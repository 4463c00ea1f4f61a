import Pdf from "react-native-pdf";
import type { PdfView as Type } from "./types";

export type * from "./types";

const FIT_WIDTH = 0;

export const PdfView: Type = ({ address, onLoad, onError, onLinkPress }) => (
  <Pdf
    source={{ uri: address, cache: true }}
    fitPolicy={FIT_WIDTH}
    // Otherwise the view takes a document from anybody who says that they are the server.
    trustAllCerts={false}
    onLoadComplete={onLoad}
    onError={onError}
    onPressLink={onLinkPress}
    style={{ flex: 1 }}
  />
);
