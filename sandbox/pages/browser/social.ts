// Each button posts its choice and parsed result to the opener, if same-origin, then closes the
// window.
for (const button of document.querySelectorAll<HTMLElement>('[data-social]')) {
  button.addEventListener('click', () => {
    const { social, result } = button.dataset;
    (window.opener as Window | null)?.postMessage({ social, result: result ? (JSON.parse(result) as object) : null }, location.origin);
    window.close();
  });
}
export {};
