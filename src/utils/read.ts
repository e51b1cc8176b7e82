export * from '@kovani/platform/read';
