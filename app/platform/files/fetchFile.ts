/** HTTP's own word for a guest network that wants a sign-in first. */
const SIGN_IN_REQUIRED = 511;

/** Such a network answers everything with status 200 and its own page, which must not become the file at this path. */
export async function fetchFile(url: string, path: string, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(url, { signal });
  const isPage = response.headers.get("content-type")?.startsWith("text/html") ?? false;
  return response.ok && isPage && !/\.html?$/i.test(path)
    ? new Response(null, { status: SIGN_IN_REQUIRED })
    : response;
}
