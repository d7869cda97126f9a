export * from './course-materials';
export * from './custom-domains';
export * from './privacy-policy';
