import { hostCalls } from '@kovani/sample/host/hostCalls';
import { tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { reportRoutes } from './routes';

async function openReport(type: string) {
  const app = await openTestApp(reportRoutes);
  await app.open('Report', { type, uid: 'STORY1' });
  return { ...app, reports: () => app.service.requests.filter(({ method }) => method === 'POST') };
}

const isDisabled = (name: string) =>
  screen.getByRole('button', { name }).getAttribute('aria-disabled') === 'true';
const describeIt = (text: string) =>
  fireEvent.change(screen.getByPlaceholderText(/Kindly explain/), { target: { value: text } });

it('asks for a reason, a detailed one and a description, and sends them once', async () => {
  const { reports, openRoutes } = await openReport('12');
  await tapText('It is abusive');
  expect(screen.getByRole('heading', { name: 'Comment' })).toBeTruthy();
  await tapText('Next');
  expect(isDisabled('Next')).toBe(true);
  await tapText('Towards me');
  await tapText('Next');
  describeIt('  too short  ');
  expect(isDisabled('Submit')).toBe(true);
  describeIt(' He insults everybody. ');
  const submit = screen.getByRole('button', { name: 'Submit' });
  for (let tap = 0; tap < 5; tap++) fireEvent.click(submit);
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(screen.getByText('Thank you for the report. Our team will look into it shortly.')).toBeTruthy();
  expect(reports().map(({ body }) => body)).toEqual([
    { type: '12', uid: 'STORY1', description: 'He insults everybody.', reason_uid: 'RPTABUSE1' },
  ]);
});

it.each([
  ['the report can’t be sent', 500],
  ['the response to the report got lost', 'cut'],
] as const)('keeps the text when %s, until the next try', async (_, response) => {
  const { service, store, reports, openRoutes } = await openReport('12');
  await tapText('It is spam');
  await tapText('Next');
  describeIt('Only advertisements');
  service.faults.add({ response, times: 1 });
  await tapText('Submit');
  await expect.poll(reports).toHaveLength(1);
  await expect.poll(() => isDisabled('Submit')).toBe(false);
  expect(screen.getByDisplayValue('Only advertisements')).toBeTruthy();
  await tapText('Submit');
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(store.getState().error.api_error?.message ?? '').not.toMatch(/already/);
  expect(store.getState().drafts).toEqual({ 'report on 12 STORY1': expect.objectContaining({ text: '' }) });
});

it('opens the plagiarism page for copied content', async () => {
  const { openRoutes } = await openReport('11');
  await tapText('It was copied');
  await tapText('Next');
  expect(hostCalls.at(-1)).toEqual({ name: 'Activity.gotoScreen', args: ['/report/plagiarism'] });
  expect(openRoutes()).toEqual(['Main', 'Report']);
});

it('offers a retry when the reasons fail to load', async () => {
  await openReport('1');
  await screen.findByRole('button', { name: 'Try Again' });
});
