import Pdf from "react-native-pdf";
import type { PdfView as Type } from "./types";

export type * from "./types";

const FIT_WIDTH = 0;

export const PdfView: Type = ({ address, onLoad, onError, onLinkPress }) => (
  <Pdf
    source={{ uri: address, cache: true }}
    fitPolicy={FIT_WIDTH}
    // Without this it takes a document from whoever says that they are the server.
    trustAllCerts={false}
    onLoadComplete={onLoad}
    onError={onError}
    onPressLink={onLinkPress}
    style={{ flex: 1 }}
  />
);
