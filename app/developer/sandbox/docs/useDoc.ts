/** Shows a document in Markdown beside the component. */
export const useDoc = (_text: string): void => {};
