/**
 * Whether all text of the field with the focus is marked, so that the next key replaces it. Takes the mark away, which would
 * otherwise stay where the new text is the same.
 */
export type TakeTextMark = () => boolean;
