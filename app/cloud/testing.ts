type Given = { status?: number; body?: unknown; headers?: Record<string, string> };

/**
 * Stands in for every server: answers the requests of a test in order, the last answer again and again; undefined
 * means that no connection is made. The result lists what was sent as [method, address, body].
 */
export function answerRequests(...answers: (Given | undefined)[]) {
  const sent: { method?: string; url: string; body?: unknown; headers: Headers }[] = [];
  globalThis.fetch = async (url, { method, body, headers } = {}) => {
    sent.push({ method, url: String(url), body: body && JSON.parse(String(body)), headers: new Headers(headers) });
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (!answer) throw new TypeError('Network request failed');
    return new Response(JSON.stringify(answer.body ?? {}), { status: answer.status ?? 200, headers: answer.headers });
  };
  return sent;
}
