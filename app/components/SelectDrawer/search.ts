/** Whether a label has the text of a search anywhere in it. */
export const matchesSearch = (label: string, search: string): boolean =>
  label.toLowerCase().includes(search.trim().toLowerCase());
