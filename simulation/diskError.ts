/** What storage says when the story lets it fail. Whoever meets it begins anew. */
export const DISK_ERROR = "The disk has an error";
