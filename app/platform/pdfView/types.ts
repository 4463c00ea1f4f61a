import type { ComponentType } from "react";

export interface PdfViewProps {
  readonly address: string;
  readonly accessibilityLabel: string;
  readonly onLoad: () => void;
  readonly onError: (error: unknown) => void;
  /** A link that leads out of the document. */
  readonly onLinkPress: (address: string) => void;
}

/** The pages of a document below each other, as wide as its place. */
export type PdfView = ComponentType<PdfViewProps>;
