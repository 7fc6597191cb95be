/** A browser can't send headers of its own: their values go into the query. */
export const openWebSocket = (url: string, headers: Record<string, string>) =>
  new WebSocket(`${url}?${new URLSearchParams(headers)}`);
