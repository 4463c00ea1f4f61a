interface File {
  /** The name of the print job. */
  readonly name: string;
  /** From the application's own folder, as the files facility has it. */
  readonly filePath: string;
}

interface Page {
  readonly name: string;
  /** A whole document, or what stands in its body. Its scripts don't run. */
  readonly html: string;
}

/** Opens the system's dialog for printing on paper. Resolves when the system has the document; fails when it takes none. */
export interface DocumentPrinting {
  /** Not every system can print every kind of file. */
  print(file: File): Promise<void>;
  printHtml(page: Page): Promise<void>;
}
